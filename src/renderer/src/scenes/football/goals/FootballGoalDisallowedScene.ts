import { CGRect } from '../../kit/CGRect'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, mix, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { strikeOut } from '../../signs/strikeOut'
import { stageScene } from '../../stageScene'
import { FootballGoalsNet } from './FootballGoalsNet'
import { choice } from './flight'
import { drawBall, drawNet, drawTrace } from './marks'

const beats = { pullBack: [0.12, 0.6], strike: [0.55, 0.75] } as const

/**
 * A goal runs backward: the ball leaves the net the way it came, the block beside it drops by a row, and the goal is
 * struck out.
 */
export const FootballGoalDisallowedScene = stageScene({
  name: 'goal disallowed stage',
  draw(context, { width, height }, t, { seed }) {
    const flank = choice(seed)
    const midX = 0.42 * width
    const mouth = Math.min(72, 0.48 * width)
    const depth = Math.max(8, 0.3 * height)
    const goalLine = 10 + depth
    const netOf = (deep: number) => FootballGoalsNet.centred(midX, goalLine, mouth, deep)
    const outside = { x: midX - 0.3 * flank * mouth, y: height - 9 }
    const way = new Flight(
      netOf(depth).point(0.5 + 0.1 * flank, 0.5),
      { x: midX + 0.15 * flank * mouth, y: mix(goalLine, outside.y, 0.35) },
      outside,
    )

    const pull = quadratic.inOut(segment(t, ...beats.pullBack))
    const net = netOf(depth * mix(1, 0.6, pull))
    drawNet(context, net)
    if (pull < 1) drawTrace(context, way.trail(pull, 1))

    const struck = cubic.out(segment(t, ...beats.strike))
    if (struck > 0) {
      const { x, y } = net.point(0.5, 0.5)
      const [from, to] = [
        { x: x - 17, y: y + 17 },
        { x: x + 17, y: y - 17 },
      ]
      strikeOut(context, from, mix(from, to, struck))
    }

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
