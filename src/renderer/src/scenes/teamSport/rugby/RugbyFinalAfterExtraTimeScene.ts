/*
 * Draws the final whistle after extra time: the extra band at the right folds to a line, then
 * drawFinalPosts moves the posts and the ball is drawn over them.
 */
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { boxScene } from '../teamScene'
import { drawBall, drawFinalPosts, drawGround } from './shapes'

const beats = { fold: [0, 0.3], slide: [0.3, 0.72], join: [0.72, 0.8], swell: [0.72, 0.9] } as const

/** Extra time folds away to a crease before the posts meet as at full time. */
export const RugbyFinalAfterExtraTimeScene = boxScene({
  name: 'final after extra time stage',
  draw(context, box, t, presentation) {
    drawGround(context, box, 72)
    const folded = cubic.inOut(segment(t, ...beats.fold))
    const left = 7 * (1 - folded)
    // The band's left edge stays at 148 while its width falls from 7. The last tenth is skipped,
    // as the crease, which strengthens from 0.45 to 0.85, stands in its place.
    if (left > 0.1) context.fill(Path.roundedRect(box.rect(148, 28, left, 44), 1.5), inks.fg.opacity(0.88))
    const crease = line(box.point(148, 28), box.point(148, 72))
    context.stroke(crease, inks.fg.opacity(0.45 + 0.4 * folded), roundLine(1.4))

    drawFinalPosts(context, box, t, beats, presentation)
    drawBall(context, box.point(80, 68.9), { length: box.length(10) }, inks.fg)
  },
})
