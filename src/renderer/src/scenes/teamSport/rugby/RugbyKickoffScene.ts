/*
 * Draws a kick-off as one unbroken path of the ball in three stages: it drops, flies and hops. The
 * ground, the solid halfway line and the dashed line are fixed, and a burst of rays appears at the
 * moment of the strike. ballAt picks the stage from t and returns the centre and angle that the
 * ball is drawn with.
 */
import type { CGPoint } from '../../kit/CGPoint'
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { dashed } from '../shapes'
import { boxScene } from '../teamScene'
import { drawBall, drawGround } from './shapes'

/**
 * Strike and flight both start at 0.2, when the drop ends, so the rays burst just as the ball
 * leaves.
 */
const beats = { drop: [0, 0.2], strike: [0.2, 0.32], flight: [0.2, 0.7], hop: [0.7, 0.85] } as const

/** A drop kick from the halfway line hangs in the air and comes down past the ten-metre line. */
export const RugbyKickoffScene = boxScene({
  name: 'kickoff stage',
  draw(context, box, t) {
    drawGround(context, box, 70)
    context.stroke(line(box.point(40, 70), box.point(40, 50)), inks.fg.opacity(0.8), roundLine(2))
    context.stroke(dashed([box.point(100, 50), box.point(100, 70)], 4), inks.fg.opacity(0.55), 1.6)
    const strike = pulse(t, ...beats.strike)
    if (strike > 0) context.stroke(rays(box, 7 * strike), inks.fg.opacity(strike), roundLine(1.6))

    const { centre, angle } = ballAt(box, t)
    drawBall(context, centre, { length: box.length(20), angle }, inks.fg)
  },
})

function ballAt(box: DrawingSheet, t: number): { centre: CGPoint; angle: number } {
  const tilt = -0.35
  if (t < beats.drop[1]) {
    // Eases in, so the ball gains speed as it falls the 8 units from 55.75 to 63.75.
    return { centre: box.point(40, mix(55.75, lying, cubic.in(segment(t, ...beats.drop)))), angle: tilt }
  }
  const flown = segment(t, ...beats.flight)
  if (flown < 1) {
    const flight = new Flight(box.point(42, lying), box.point(77, -44), box.point(112, lying))
    // One full turn brings the ball back to its tilt, so the hop can carry on from the same angle
    // without a jump.
    return { centre: flight.point(flown), angle: tilt + 2 * Math.PI * flown }
  }
  const hopped = segment(t, ...beats.hop)
  // The hop begins at 112, where the flight ends, rolls on to 116 and returns to the lying height.
  const centre = box.point(112 + 4 * cubic.out(hopped), lying - 5 * pulse(hopped))
  return { centre, angle: tilt + 0.45 * hopped }
}

/** How far down the sheet the ball is when it touches the ground. */
const lying = 63.75

/** Six short strokes that burst upward from where the ball was struck. */
function rays(box: DrawingSheet, length: number): Path {
  return Path.build((path) => {
    for (let index = 0; index < 6; index++) {
      // Spreads the strokes evenly about straight up, 0.5 radians apart: index 0 is 1.25 to the
      // left and index 5 is 1.25 to the right, with none exactly upright.
      const angle = -Math.PI / 2 + 0.5 * (index - 2.5)
      const at = (reach: number) => box.point(46 + reach * Math.cos(angle), 62 + reach * Math.sin(angle))
      path.addLines([at(4), at(4 + length)])
    }
  })
}
