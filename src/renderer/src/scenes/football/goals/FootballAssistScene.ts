/*
 * Draws an assist as a two-leg pass followed by a shot into the net. Each frame is worked out
 * afresh from the size, the presentation and `t`, so nothing is kept between frames. The field
 * gives the goal and the way of play, `playersOn` sets the two players in it, and the same pass
 * path yields both the dashed line and the ball's place. Once the strike begins, `shotBall` takes
 * the ball over.
 */
import type { CGPoint } from '../../kit/CGPoint'
import type { CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, pulse, quadratic, segment } from '../../kit/motion'
import { circle, line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { sceneBeatOnce } from '../../kit/time/SceneBeat'
import { stageScene } from '../../stageScene'
import { type FootballGoalsField, footballGoalsField } from './FootballGoalsField'
import { choice, moved, turned } from './flight'
import { drawBall, drawField, drawTrail } from './marks'

/**
 * Parts of the action, from 0 to 1. The strike begins as the wait ends, and the net gives as the
 * strike ends, so moving one bound means moving its neighbour.
 */
const beats = {
  pass: [0.08, 0.5],
  scorerWaits: [0.5, 0.62],
  strike: [0.62, 0.82],
  netGives: [0.82, 0.92],
  shotFades: [0.84, 0.98],
  settle: [0.92, 1],
} as const

/** One player passes round a corner to another, who scores. */
export const FootballAssistScene = stageScene({
  name: 'assist stage',
  timing: sceneBeatOnce,
  draw(context, size, t, presentation) {
    const { entry, seed } = presentation
    const field = footballGoalsField(size, entry.side, seed)
    const { net } = field
    const { assister, corner, scorer } = playersOn(field, size, seed)
    const target = net.point(0.5, 0.75)
    const colour = scoringColour(presentation)

    const elbow = line(assister, corner, scorer)
    // Trimming the whole elbow carries the ball round the corner without a case for each leg.
    const pass = elbow.trimmedPath(0, quadratic.inOut(segment(t, ...beats.pass)))
    const struck = t >= beats.strike[0]
    const bulge = 3 * pulse(t, ...beats.netGives)
    // The ball sits at the end of the line drawn so far; a path with no current point leaves it
    // with the assister.
    const ball = struck ? shotBall() : (pass.currentPoint ?? assister)

    drawField(context, field, { bulge })
    context.stroke(pass, colour.opacity(0.8), { lineWidth: 1.5, lineCap: 'round', dash: [3, 3] })
    if (struck) drawTrail(context, line(scorer, ball), colour, 1 - segment(t, ...beats.shotFades))
    context.stroke(circle(assister, 4), inks.fg.opacity(0.6), 1.2)
    context.stroke(circle(scorer, 5.5 + 2.5 * pulse(t, ...beats.scorerWaits)), inks.fg, 1.4)
    drawBall(context, ball, struck ? 3.2 : 2.4)

    function shotBall(): CGPoint {
      const strike = quadratic.in(segment(t, ...beats.strike))
      if (strike < 1) return mix(scorer, target, strike)
      const rest = net.point(0.5 - 0.12 * choice(seed, 1), 0.45)
      // At mid-mouth and depth 0.75 the mesh shifts by 0.75 of the bulge, so 0.7 keeps the ball
      // almost level with it.
      const inNet = moved(target, net.outward, 0.7 * bulge)
      return mix(inNet, rest, quadratic.out(segment(t, ...beats.settle)))
    }
  },
})

/** The passer in a lane of their own, the scorer before the net, and the corner where the lane meets the scorer. */
function playersOn({ net, toward, origin }: FootballGoalsField, size: CGSize, seed: bigint) {
  // The dot product with the way of play: how far `to` lies ahead of `from`, whichever way the
  // goal faces.
  const along = (from: CGPoint, to: CGPoint) => (to.x - from.x) * toward.dx + (to.y - from.y) * toward.dy
  const run = along(origin, net.mouthMid)
  // A negative distance steps back from the mouth. With a run of 50 the scorer stands 16 before
  // the goal line.
  const scorer = moved(net.mouthMid, toward, -0.32 * run)
  const lane = choice(seed, 3) * 0.36 * Math.min(size.width, size.height)
  const assister = within(size, moved(moved(origin, toward, 0.12 * run), turned(toward), lane))
  // Level with the scorer along the way of play but still in the assister's lane, so the pass
  // turns at a right angle.
  return { assister, corner: moved(assister, toward, along(assister, scorer)), scorer }
}

/** Held far enough from the edges to be seen whole. */
function within({ width, height }: CGSize, { x, y }: CGPoint, margin = 7): CGPoint {
  // The margin wins when the box is too small for both edges: an extent of 10 gives 7.
  const held = (value: number, extent: number) => Math.max(margin, Math.min(extent - margin, value))
  return { x: held(x, width), y: held(y, height) }
}
