/*
 * Draws one frame of the tip-off for a moment t. The ball's place is the sum of two motions: a
 * point on the sideways flight and a drop below it that shrinks as the ball is tossed. Court,
 * circle and trail go down first, then the hands, and the ball last, so that it covers them.
 */
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { areaScene, drawArea } from '../areaScene'
import { drawBall } from './shapes'

/**
 * The toss ends at 0.5 and the tip starts at 0.56, so the ball hangs at its peak while the hands
 * close in.
 */
const beats = { sink: [0, 0.2], toss: [0.2, 0.5], tap: [0.46, 0.66], tip: [0.56, 0.86] } as const

/** The ball is tossed up over the centre circle and tipped to one side. */
export const BasketballTipOffScene = areaScene('court', {
  name: 'tip off stage',
  inset: 14,
  draw(context, court, t, { seed }) {
    const { midX, midY, width: length, height: depth } = court
    // Who wins the toss is not known: the way is the moment's own, and the same at every replay.
    const direction = seed % 2n === 0n ? 1 : -1
    const peak = { x: midX, y: midY - 0.62 * depth }
    const rest = { x: midX + direction * 0.22 * length, y: peak.y + 0.3 * depth }
    const tip = new Flight(peak, { x: mix(peak.x, rest.x, 0.6), y: peak.y - 0.08 * depth }, rest)
    const tipped = cubic.out(segment(t, ...beats.tip))
    const { x, y } = tip.point(tipped)
    // Before the toss this is the full 0.62 of the depth, which puts the ball on the centre spot;
    // after it, 0, which leaves the flight alone.
    const below = (midY - peak.y) * (1 - cubic.out(segment(t, ...beats.toss))) + 2 * pulse(t, ...beats.sink)
    const ball = { x, y: y + below }

    drawArea(context, 'court', court, 0.18, 1)
    context.stroke(circle({ x: midX, y: midY }, 0.24 * depth), inks.fg.opacity(0.9), 1.8)
    context.stroke(tip.trail(0, tipped), inks.fg.opacity(0.3), { ...roundLine(1.2), dash: [2, 3] })

    const tap = pulse(t, ...beats.tap)
    for (const side of [-depth, depth]) {
      // The hands close from 0.32 of the depth to 0.12, just clear of the ball's radius of 0.09.
      const x = peak.x + side * (0.12 + 0.2 * (1 - tap))
      const hand = line({ x, y: peak.y - 0.06 * depth }, { x: x + 0.06 * side, y: peak.y + 0.06 * depth })
      context.stroke(hand, inks.fg.opacity(tap), roundLine(2))
    }

    drawBall(context, ball, 0.09 * depth, inks.fg)
  },
})
