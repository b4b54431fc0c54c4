/*
 * Draws one frame of the start of a shoot-out: the ice line, then for each entry of `posts` a mark
 * and the bar that grows from it up to 40 units.
 */
import { inks } from '../../kit/inks'
import { pulse } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import { arrival } from '../arrival'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'

/** Two posts rise from their marks on the ice, one after the other, and wait. */
export const IceHockeyShootoutStartScene = boxScene({
  name: 'shootout start stage',
  draw(context, box, t) {
    context.stroke(line(box.point(10, 70), box.point(150, 70)), inks.fg.opacity(0.4), 1.2)
    const glint = 0.5 * pulse(t, 0, 0.2)
    for (const { x, start, end } of posts) {
      const mark = Path.roundedRect(box.rect(x - 6, 69, 12, 2.5), box.length(1.2))
      context.fill(mark, inks.fg.opacity(0.45 + glint))
      const height = box.length(40 * arrival(t, start, end, 0.12))
      context.fill(standingBar(box.point(x, 70), box.length(8), height), inks.fg.opacity(0.9))
    }
  },
})

/**
 * The second post sets off at 0.3, while the first is still rising until 0.5, so the two movements
 * overlap.
 */
const posts = [
  { x: 60, start: 0.18, end: 0.5 },
  { x: 100, start: 0.3, end: 0.62 },
]
