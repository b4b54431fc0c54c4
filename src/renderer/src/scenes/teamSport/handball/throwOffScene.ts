/*
 * Moves a ball from the centre of the court to a ringed spot near one side, flashing the centre
 * line and drawing a trail. Lines go through the context from `clearOf`, while the ball is drawn
 * last on the original one.
 */
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { clearOf } from '../clearOf'
import { TeamSportFrames } from '../TeamSportFrames'
import { courtScene, drawBall, ink } from './shapes'

/** The first pass of a match: from the centre of the court to a player near the side line. */
export const throwOffScene = courtScene({
  name: 'throw-off stage',
  draw(context, court, t) {
    const { midX: x, midY, minY, maxY, height } = court
    const start = { x, y: midY }
    const player = { x, y: minY + 0.16 * height }
    const passed = 0.92 * cubic.out(segment(t, ...beats.pass)) + 0.08 * cubic.out(segment(t, ...beats.glide))
    const ball = mix(start, player, passed)
    const radius = Math.max(3, 0.07 * height)

    // Uses the ball's place in this frame, so `ball` and `radius` must be known first. At a height
    // of 100 the circle has a radius of 8.5 for a ball of 7, and it does not shrink with the dip.
    const lines = clearOf(context, circle(ball, radius + 1.5))
    lines.stroke(TeamSportFrames.outline('handballCourt', court), ink.opacity(0.45), 1.2)
    const release = pulse(t, ...beats.release)
    if (release > 0) {
      const centreLine = line({ x, y: minY }, { x, y: maxY })
      lines.stroke(centreLine, ink.opacity(0.95 * release), roundLine(1.2 + 2.2 * release))
    }
    lines.stroke(circle(player, 1.9 * radius), ink.opacity(0.75 * segment(t, ...beats.player)), 1.2)
    // Leaves out the trail while the ball has hardly moved.
    if (passed > 0.02) {
      lines.stroke(line(start, ball), ink.opacity(0.35), roundLine(Math.max(1, 0.5 * radius)))
    }

    const dip = cubic.out(segment(t, ...beats.dip)) * (1 - cubic.out(segment(t, ...beats.rise)))
    drawBall(context, ball, radius * (1 - 0.22 * dip), ink, 9 * passed)
  },
})

/**
 * The dip starts to ease off at 0.18, just before the pass begins at 0.2.
 */
const beats = {
  dip: [0, 0.12],
  player: [0.1, 0.3],
  rise: [0.18, 0.28],
  release: [0.2, 0.42],
  pass: [0.2, 0.55],
  glide: [0.55, 0.75],
} as const
