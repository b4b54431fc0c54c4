/*
 * Sends a ball from the centre of the court to a ringed spot near the minY side, with a trail
 * behind it and a flash of the centre line at the release. One progress value, `passed`, sets the
 * ball's place, the trail's end and the spin, so they can't drift apart.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { areaScene, drawArea } from '../areaScene'
import { drawBall } from './shapes'

const beats = {
  dip: [0, 0.12],
  player: [0.1, 0.3],
  rise: [0.18, 0.28],
  release: [0.2, 0.42],
  pass: [0.2, 0.55],
  glide: [0.55, 0.75],
} as const

/** The first pass of a match: from the centre of the court to a player near the side line. */
export const HandballThrowOffScene = areaScene('handballCourt', {
  name: 'throw-off stage',
  inset: 10,
  draw(context, court, t) {
    const { midX: x, midY, minY, maxY, height } = court
    const start = { x, y: midY }
    const player = { x, y: minY + 0.16 * height }
    // The pass covers 92% of the way by 0.55 and the glide the rest by 0.75. On a court 100 high
    // from minY 0, the ball goes from 50 to 18.72, then to 16.
    const passed = 0.92 * cubic.out(segment(t, ...beats.pass)) + 0.08 * cubic.out(segment(t, ...beats.glide))
    const ball = mix(start, player, passed)
    const radius = Math.max(3, 0.07 * height)

    drawArea(context, 'handballCourt', court, 0.45, 1.2)
    const release = pulse(t, ...beats.release)
    if (release > 0) {
      const centreLine = line({ x, y: minY }, { x, y: maxY })
      context.stroke(centreLine, inks.fg.opacity(0.95 * release), roundLine(1.2 + 2.2 * release))
    }
    context.stroke(circle(player, 1.9 * radius), inks.fg.opacity(0.75 * segment(t, ...beats.player)), 1.2)
    if (passed > 0.02) {
      context.stroke(line(start, ball), inks.fg.opacity(0.35), roundLine(Math.max(1, 0.5 * radius)))
    }

    // Shrinks the ball by up to 22% before the pass, and undoes it from 0.18 on.
    const dip = cubic.out(segment(t, ...beats.dip)) * (1 - cubic.out(segment(t, ...beats.rise)))
    drawBall(context, ball, radius * (1 - 0.22 * dip), inks.fg, 9 * passed)
  },
})
