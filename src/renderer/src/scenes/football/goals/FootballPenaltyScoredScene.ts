/*
 * Plays a scored penalty on a goal seen from above, with the spot below it. While the ball waits,
 * a ring tightens round it; from the start of `fire` a trail in the scoring colour takes the
 * ring's place. The ball's place comes from two mixes in a row, the kick and then the settling.
 * The keeper's bars grow from both posts on their own beat and end after the ball is in.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { circle, line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { sceneBeatOnce } from '../../kit/time/SceneBeat'
import { stageScene } from '../../stageScene'
import { FootballGoalsNet } from './FootballGoalsNet'
import { choice } from './flight'
import { drawBall, drawNet, drawSpot, drawTrail } from './marks'

/**
 * `hold` ends where `fire` begins, and `settle` begins where `fire` ends; the ball would jump or
 * stall if these bounds drifted apart.
 */
const beats = {
  hold: [0, 0.35],
  fire: [0.35, 0.6],
  keeperCloses: [0.55, 0.9],
  settle: [0.6, 0.9],
  trailFades: [0.65, 0.9],
} as const

/** A ring tightens on the waiting ball, which is fired up into the net before the keeper's bars can close. */
export const FootballPenaltyScoredScene = stageScene({
  name: 'penalty scored stage',
  timing: sceneBeatOnce,
  draw(context, { width, height }, t, presentation) {
    const midX = width / 2
    const mouth = Math.min(64, 0.44 * width)
    const depth = Math.max(8, 0.16 * height)
    const goalLine = 6 + depth
    const net = FootballGoalsNet.centred(midX, goalLine, mouth, depth)
    // Across the mouth at 0.72 or 0.28, by the seed's lowest bit.
    const corner = 0.5 + 0.22 * choice(presentation.seed)
    const [target, rest] = [net.point(corner, 0.75), net.point(corner, 0.5)]
    const spot = { x: midX, y: height - Math.max(9, 0.16 * height) }
    const area = new CGRect(midX - 0.95 * mouth, goalLine, 1.9 * mouth, Math.max(1, height - 2 - goalLine))

    const kicked = mix(spot, target, quadratic.in(segment(t, ...beats.fire)))
    // Until 0.6 the second mix leaves the kick as it is; from then on `kicked` stays at the target
    // and the ball eases back to `rest`.
    const ball = mix(kicked, rest, quadratic.out(segment(t, ...beats.settle)))

    context.stroke(Path.rect(area), inks.fg.opacity(0.16))
    drawSpot(context, spot)
    drawNet(context, net)
    if (t < beats.fire[0]) {
      // The ring stops at 4.5, still outside the ball's radius of 3.4.
      const charge = circle(ball, mix(14.5, 4.5, segment(t, ...beats.hold)))
      context.stroke(charge, inks.fg.opacity(0.6))
    } else {
      const colour = scoringColour(presentation)
      // Drawn to `kicked`, not `ball`, so the trail doesn't follow the ball as it settles.
      drawTrail(context, line(spot, kicked), colour, 1 - segment(t, ...beats.trailFades))
    }
    drawBall(context, ball, 3.4)
    // Each bar ends at 0.42 of the mouth, which leaves 0.16 open in the middle: for a mouth of 50,
    // two bars of 21 and a gap of 8.
    const bar = mouth * mix(0.1, 0.42, quadratic.inOut(segment(t, ...beats.keeperCloses)))
    for (const x of [midX - mouth / 2, midX + mouth / 2 - bar]) {
      context.fill(Path.roundedRect(new CGRect(x, goalLine - 1.5, bar, 3), 1.5), inks.fg)
    }
  },
})
