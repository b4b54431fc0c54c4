/*
 * Draws a goal on a ground line, lets its frame glint, spreads a short mark out below it and
 * slides a keeper in from the left. Later steps paint over earlier ones, so the keeper stands in
 * front of the net.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { goalFront, net } from '../shapes'
import { boxScene } from '../teamScene'

const beats = { glint: [0, 0.2], mark: [0.2, 0.4], keeper: [0.4, 0.7], settle: [0.65, 0.8] } as const

/** The seven-metre mark appears before the goal, and the goalkeeper steps into it. */
export const HandballShootoutStartScene = boxScene({
  name: 'shootout start stage',
  draw(context, box, t) {
    context.stroke(line(box.point(20, 52), box.point(140, 52)), inks.fg.opacity(0.3), 1.1)
    const goal = box.rect(50, 14, 60, 38)
    const glint = pulse(t, ...beats.glint)
    context.stroke(net(goal, 6, 4), inks.fg.opacity(0.4))
    context.stroke(goalFront(goal), inks.fg.opacity(0.85 + 0.15 * glint), roundLine(2.4 + 1.6 * glint))

    // Half the length of the mark, which grows both ways from x 80, the middle of the goal, until
    // it spans 73 to 87.
    const drawn = 7 * cubic.out(segment(t, ...beats.mark))
    if (drawn > 0) {
      const sevenMetreMark = line(box.point(80 - drawn, 72), box.point(80 + drawn, 72))
      context.stroke(sevenMetreMark, inks.fg.opacity(0.95), roundLine(Math.max(1.5, box.length(2.4))))
    }

    // Ends the frame early, so anything added below also stays hidden until 0.4.
    if (t < beats.keeper[0]) return
    const x = mix(34, 80, cubic.out(segment(t, ...beats.keeper)))
    // The top at 28 and the height of 24 put the feet on the ground line at 52.
    const keeper = box.rect(x - 3.5, 28 + 1.5 * pulse(t, ...beats.settle), 7, 24)
    context.fill(Path.roundedRect(keeper, box.length(3)), inks.fg.opacity(0.95))
  },
})
