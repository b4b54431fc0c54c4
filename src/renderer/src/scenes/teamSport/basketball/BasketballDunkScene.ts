/*
 * Draws slanted streaks and then the hoop with ball and rim, from t alone. The rim starts to bend
 * at 0.32, before the drive ends at 0.42, and is fully down at 0.45.
 */
import { cubic, mix, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawHoop } from './shapes'

const beats = {
  windUp: [0, 0.2],
  drive: [0.2, 0.42],
  drop: [0.42, 0.6],
  fade: [0.42, 0.7],
  bend: [0.32, 0.45],
  rebound: [0.45, 0.85],
} as const

/** The ball is driven down through the rim, which bends and springs back. */
export const BasketballDunkScene = boxScene({
  name: 'dunk stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    const drive = cubic.in(segment(t, ...beats.drive))
    const left = t < beats.drive[0] ? 0 : 1 - 0.67 * segment(t, ...beats.fade)
    for (const { x, length } of streaks) {
      const streak = line(box.point(x, 4), box.point(x + 0.27 * length, 4 + length))
      context.stroke(streak, colour.opacity(left), roundLine(2))
    }

    // Each later mix starts from the result of the one before, so the path has no jump as long as
    // a stage is over when the next begins.
    const windUp = mix(box.point(92, 12), box.point(94, 4), cubic.out(segment(t, ...beats.windUp)))
    const driven = mix(windUp, box.point(106, 50), drive)
    const ball = mix(driven, box.point(110, 65.9), cubic.out(segment(t, ...beats.drop)))
    drawHoop(context, box, ball, colour, { bend: 9 * rimBend(t) })
  },
})

const streaks = [
  { x: 83, length: 12 },
  { x: 95, length: 9 },
]

/** Pressed down to 1, then swinging past level (below 0) and back to rest. */
function rimBend(t: number): number {
  const rebound = segment(t, ...beats.rebound)
  // At rebound 0 the rim is fully down, at a third it passes level, at two thirds it reaches -1/3,
  // and at 1 it rests.
  return cubic.out(segment(t, ...beats.bend)) * Math.cos(1.5 * Math.PI * rebound) * (1 - rebound)
}
