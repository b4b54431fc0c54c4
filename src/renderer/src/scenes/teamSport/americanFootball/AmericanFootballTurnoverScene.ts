/*
 * Draws one of two legs, chosen by t: before 0.44 the ball runs from start to crossing in a
 * neutral colour, from then on it runs from crossing to end in the gaining side's. The first leg
 * is over at 0.42, so the ball waits briefly at the crossing while the ring opens round it.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { gainingSide } from '../sideColours'
import { boxScene } from '../teamScene'
import { drawBall } from './shapes'

const beats = { out: [0.08, 0.42], ring: [0.4, 0.6], back: [0.44, 0.72] } as const

/** The ball runs up one lane, changes hands where the lanes cross and runs back up the other. */
export const AmericanFootballTurnoverScene = boxScene({
  name: 'turnover stage',
  draw(context, box, t, presentation) {
    const gained = sideColour(presentation, gainingSide(presentation.entry))
    for (const [left, right] of [
      [76, 10],
      [10, 76],
    ] as const) {
      const lane = line(box.point(16, left), box.point(144, right))
      context.stroke(lane, inks.fg.opacity(0.3), { lineWidth: 1.2, dash: [4, 4] })
    }

    // Both lanes have their middle at (80, 43), which is the crossing; start and end lie on the
    // lanes to within a fraction of a unit.
    const [start, crossing, end] = [box.point(24, 72), box.point(80, 43), box.point(28, 16)]
    const turned = t >= beats.back[0]
    const [from, to] = turned ? [crossing, end] : [start, crossing]
    const ball = turned
      ? mix(from, to, cubic.out(segment(t, ...beats.back)))
      : mix(from, to, cubic.in(segment(t, ...beats.out)))
    if (turned) context.stroke(line(crossing, ball), gained, roundLine(2.4))

    const radius = box.length(6 + 10 * segment(t, ...beats.ring))
    context.stroke(circle(crossing, radius), gained.opacity(pulse(t, ...beats.ring)), 2)
    // Taken from the ends of the leg and not from the ball's movement, so it is defined even while
    // the ball stands still.
    const heading = Math.atan2(to.y - from.y, to.x - from.x)
    drawBall(context, ball, box.length(16), turned ? gained : inks.fg.opacity(0.75), heading)
  },
})
