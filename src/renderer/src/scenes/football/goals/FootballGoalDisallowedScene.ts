/*
 * Takes a goal back by moving the ball from the net to a point near the bottom edge. One eased
 * value, `pull`, drives the ball, its trace, the depth of the net and the block at the right, so
 * they start and stop together. The seed's lowest bit picks the flank.
 */
import { CGRect } from '../../kit/CGRect'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { stageScene } from '../../stageScene'
import { FootballGoalsNet } from './FootballGoalsNet'
import { choice } from './flight'
import { drawBall, drawNet, drawTrace } from './marks'

const beats = { pullBack: [0.12, 0.6] } as const

/** A goal runs backward: the ball leaves the net the way it came, and the block beside it drops by a row. */
export const FootballGoalDisallowedScene = stageScene({
  name: 'goal disallowed stage',
  draw(context, { width, height }, t, { seed }) {
    const flank = choice(seed)
    const midX = 0.4 * width
    const mouth = Math.min(60, 0.4 * width)
    const depth = Math.max(8, 0.22 * height)
    const goalLine = 8 + depth
    const netOf = (deep: number) => FootballGoalsNet.centred(midX, goalLine, mouth, deep)
    const outside = { x: midX - 0.25 * flank * mouth, y: height - 10 }
    // The flight is laid out from net to field, so a rising `pull` takes the ball outward.
    const way = new Flight(
      netOf(depth).point(0.5 + 0.1 * flank, 0.5),
      { x: midX + 0.15 * flank * mouth, y: mix(goalLine, outside.y, 0.35) },
      outside,
    )

    const pull = quadratic.inOut(segment(t, ...beats.pullBack))
    drawNet(context, netOf(depth * mix(1, 0.3, pull)))
    // Only the way still ahead is drawn, and it shortens as the ball covers it.
    if (pull < 1) drawTrace(context, way.trail(pull, 1))

    const [blockWidth, blockHeight] = [Math.min(16, 0.1 * width), Math.min(24, 0.32 * height)]
    const block = new CGRect(
      width - blockWidth - 6,
      0.18 * height + 8 * pull,
      blockWidth,
      blockHeight - 6 * pull,
    )
    context.fill(Path.roundedRect(block, 3), inks.fg.opacity(0.85))
    drawBall(context, way.point(pull))
  },
})
