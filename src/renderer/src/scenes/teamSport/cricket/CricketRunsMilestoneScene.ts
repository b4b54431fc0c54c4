/*
 * Draws a runs milestone as a ball going round the oval. The count of laps drives everything: the
 * ball's place, the length of the inked rope, and the switch from a growing trail to the whole
 * boundary. The ball is drawn last, on top of the rope's end.
 */
import type { CGPoint } from '../../kit/CGPoint'
import type { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import type { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { areaScene, drawArea } from '../areaScene'
import { scaled } from '../shapes'
import { TeamSportFrames } from '../TeamSportFrames'
import { drawBall } from './shapes'

const beats = { appear: [0, 0.15], roll: [0.15, 0.75], close: [0.75, 0.85], rise: [0.85, 1] } as const

/** The ball rolls once round the boundary rope and inks it. */
export const CricketRunsMilestoneScene = areaScene('cricketOval', {
  name: 'runs milestone stage',
  inset: 6,
  draw(context, oval, t, presentation) {
    const laps = lapsAt(t)
    drawArea(context, 'cricketOval', oval, 0.3, 1)

    const swell = pulse(t, ...beats.close)
    if (laps > 0) {
      const whole = TeamSportFrames.boundary('cricketOval', oval)
      const centre = { x: oval.midX, y: oval.midY }
      // From one lap on the whole boundary takes over, so the last half lap moves the ball without
      // inking again.
      const rope = laps < 1 ? ropeTrail(oval, laps) : scaled(whole, 1 + 0.05 * swell, centre)
      context.stroke(rope, sideColour(presentation, presentation.entry.side), roundLine(3.2 + 1.8 * swell))
      context.stroke(rope, inks.fg.opacity(0.5 * swell), roundLine(1.2))
    }
    const grown = 0.6 + 0.4 * cubic.out(segment(t, ...beats.appear))
    drawBall(context, ropePoint(oval, laps), 3.6 * grown)
  },
})

/** One lap, which sets off at once and eases into its close, and then half of one more to the top. */
function lapsAt(t: number): number {
  const rolled = segment(t, ...beats.roll)
  // Half way through the roll this gives 0.5, at its end 1, and after the rise 1.5.
  return 0.5 * (rolled + cubic.inOut(rolled) + cubic.inOut(segment(t, ...beats.rise)))
}

/** Anticlockwise from the bottom. */
function ropePoint({ midX, midY, width, height }: CGRect, laps: number): CGPoint {
  // Sine goes with x and cosine with y, so 0 laps is the bottom, a quarter the right and 1.5 the
  // top.
  const angle = 2 * Math.PI * laps
  return { x: midX + (width / 2) * Math.sin(angle), y: midY + (height / 2) * Math.cos(angle) }
}

function ropeTrail(oval: CGRect, laps: number): Path {
  // A quarter lap takes 24 steps. The floor of 2 keeps the shortest trail a real line, and the
  // last step lands on the ball.
  const steps = Math.max(2, Math.ceil(96 * laps))
  return line(...Array.from({ length: steps + 1 }, (_, step) => ropePoint(oval, (laps * step) / steps)))
}
