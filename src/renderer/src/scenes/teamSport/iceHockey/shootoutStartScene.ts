import { pulse } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import { arrival } from '../arrival'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'
import { ink } from './shapes'

/** Two posts rise from their marks on the ice, one after the other, and wait. */
export const shootoutStartScene = boxScene({
  name: 'shootout start stage',
  draw(context, box, t) {
    context.stroke(line(box.point(10, 70), box.point(150, 70)), ink.opacity(0.4), 1.2)
    for (const [x, [start, end]] of [
      [60, beats.left],
      [100, beats.right],
    ] as const) {
      const mark = Path.roundedRect(box.rect(x - 6, 69, 12, 2.5), box.length(1.2))
      context.fill(mark, ink.opacity(0.45 + 0.5 * pulse(t, ...beats.glint)))
      const height = box.length(40 * arrival(t, start, end, 0.12))
      context.fill(standingBar(box.point(x, 70), box.length(8), height), ink.opacity(0.9))
    }
  },
})

const beats = { glint: [0, 0.2], left: [0.18, 0.5], right: [0.3, 0.62] } as const
