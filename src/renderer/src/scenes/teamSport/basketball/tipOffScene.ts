/*
 * Draws the tip-off straight from the canvas size, working out the court rectangle itself. The
 * ball's place is settled first, because the court lines are then drawn through a context that
 * leaves a hole round it. Trail, hands and ball use the plain context.
 */
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { clearOf } from '../clearOf'
import { Flight } from '../Flight'
import { TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'
import { drawBall, ink } from './shapes'

/** The ball is tossed up over the centre circle and tipped to one side. */
export const tipOffScene = teamScene({
  name: 'tip off stage',
  draw(context, size, t, { seed }) {
    const court = TeamSportFrames.rect('court', size, 14)
    const { midX, midY, width: length, height: depth } = court
    // At a depth of 16 the ball's radius would be only 1.44, so nothing is drawn from there down.
    if (depth <= 16) return
    // Who wins the toss is not known: the way is the moment's own, and the same at every replay.
    const direction = seed % 2n === 0n ? 1 : -1
    const peak = { x: midX, y: midY - 0.62 * depth }
    const rest = { x: midX + direction * 0.22 * length, y: peak.y + 0.3 * depth }
    const tip = new Flight(peak, { x: mix(peak.x, rest.x, 0.6), y: peak.y - 0.08 * depth }, rest)
    const tipped = cubic.out(segment(t, ...beats.tip))
    const { x, y } = tip.point(tipped)
    // Starts at 0.62 of the depth, which sets the ball on the centre spot, and is 0 once the toss
    // ends.
    const below = (midY - peak.y) * (1 - cubic.out(segment(t, ...beats.toss))) + 2 * pulse(t, ...beats.sink)
    const ball = { x, y: y + below }
    const radius = 0.09 * depth

    // The rising ball crosses the circle and the court's top edge. The extra 2 leaves a gap
    // between ball and lines.
    const floor = clearOf(context, circle(ball, radius + 2))
    floor.stroke(TeamSportFrames.outline('court', court), ink.opacity(0.18))
    floor.stroke(circle({ x: midX, y: midY }, 0.24 * depth), ink.opacity(0.9), 1.8)
    context.stroke(tip.trail(0, tipped), ink.opacity(0.3), { ...roundLine(1.2), dash: [2, 3] })

    const tap = pulse(t, ...beats.tap)
    for (const side of [-depth, depth]) {
      const x = peak.x + side * (0.12 + 0.2 * (1 - tap))
      const hand = line({ x, y: peak.y - 0.06 * depth }, { x: x + 0.06 * side, y: peak.y + 0.06 * depth })
      context.stroke(hand, ink.opacity(tap), roundLine(2))
    }

    drawBall(context, ball, radius, ink)
  },
})

/**
 * The tip starts at 0.56, midway through the tap.
 */
const beats = { sink: [0, 0.2], toss: [0.2, 0.5], tap: [0.46, 0.66], tip: [0.56, 0.86] } as const
