/*
 * Plays a goal in three stages: the ball rolls back a little, flies on a bend into the net, then
 * settles as the netting calms. The field supplies the net, the way of play and the start; `ball`
 * picks the stage from `struck` and `strike`. The same flight gives the ball's place and its
 * trail, which keeps them joined.
 */
import { Flight } from '../../kit/Flight'
import { mix, pulse, quadratic, segment } from '../../kit/motion'
import { scoringColour } from '../../kit/sideColour'
import { sceneBeatOnce } from '../../kit/time/SceneBeat'
import { stageScene } from '../../stageScene'
import { footballGoalsField } from './FootballGoalsField'
import { choice, moved, turned } from './flight'
import { drawBall, drawField, drawTrail } from './marks'

const beats = {
  windBack: [0, 0.2],
  strike: [0.2, 0.55],
  stretch: [0.55, 0.8],
  trailFades: [0.6, 0.8],
  settle: [0.8, 1],
} as const

/** The ball is struck on a bend into the net, which stretches and gives it back. */
export const FootballGoalScene = stageScene({
  name: 'goal stage',
  timing: sceneBeatOnce,
  draw(context, size, t, presentation) {
    const { entry, seed } = presentation
    const field = footballGoalsField(size, entry.side, seed)
    const { net, toward, origin } = field
    const target = net.point(0.5, 0.8)
    // Bit 2 bends the shot, apart from bit 0 for the start and bit 1 for the resting place. At a
    // height of 78 the curl is held to 14.
    const curl = choice(seed, 2) * Math.min(14, 0.18 * size.height)
    const shot = new Flight(origin, moved(mix(origin, target, 0.5), turned(toward), curl), target)

    const strike = quadratic.in(segment(t, ...beats.strike))
    const bulge = 7 * pulse(t, ...beats.stretch)
    const struck = t >= beats.strike[0]

    drawField(context, field, { bulge })
    if (struck) {
      const trail = shot.trail(strike - 0.45, strike)
      drawTrail(context, trail, scoringColour(presentation), 1 - segment(t, ...beats.trailFades))
    }
    drawBall(context, ball())

    function ball() {
      if (!struck) return moved(origin, toward, -3 * pulse(t, ...beats.windBack))
      if (strike < 1) return shot.point(strike)
      const rest = net.point(0.5 + 0.12 * choice(seed, 1), 0.45)
      // The mesh at mid-mouth and depth 0.8 shifts by 0.8 of the bulge, so the ball rides on the
      // netting: a bulge of 5 moves both by 4.
      const inNet = moved(target, net.outward, 0.8 * bulge)
      return mix(inNet, rest, quadratic.out(segment(t, ...beats.settle)))
    }
  },
})
