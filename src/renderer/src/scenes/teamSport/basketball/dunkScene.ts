/*
 * Draws a dunk at moment t: two speed streaks, then the hoop with the ball. The ball's place comes
 * from three nested mixes, and the rim's bend is worked out apart from it, so the two agree only
 * through their beats.
 */
import { cubic, mix, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawHoop, underNet } from './shapes'

/**
 * The rim starts to bend at 0.32, before the drive ends at 0.42, and rebounds from 0.45, once
 * fully bent.
 */
const beats = {
  windUp: [0, 0.2],
  drive: [0.2, 0.42],
  drop: [0.42, 0.6],
  fade: [0.42, 0.7],
  bend: [0.32, 0.45],
  rebound: [0.45, 0.85],
} as const

/** The ball is driven down through the rim, which bends and springs back. */
export const dunkScene = boxScene({
  name: 'dunk stage',
  draw(context, box, t, presentation) {
    const colour = sideColour(presentation, presentation.entry.side)
    const drive = cubic.in(segment(t, ...beats.drive))
    // A third of the streaks' strength remains at the end.
    const left = 1 - 0.67 * segment(t, ...beats.fade)
    for (const { x, length } of streaks) {
      const streak = line(box.point(x, 4), box.point(x + 0.27 * length, 4 + length))
      context.stroke(streak, colour.opacity(drive * left), roundLine(2))
    }

    const windUp = mix(box.point(89, 15), box.point(91, 10), cubic.out(segment(t, ...beats.windUp)))
    // Each mix starts from the last one's result, so the ball never jumps between stages.
    const driven = mix(windUp, box.point(105, 50), drive)
    const ball = mix(driven, box.point(...underNet), cubic.out(segment(t, ...beats.drop)))
    drawHoop(context, box, ball, colour, { bend: 9 * rimBend(t) })
  },
})

const streaks = [
  { x: 78, length: 14 },
  { x: 91, length: 10 },
]

/** Pressed down to 1, then swinging past level (below 0) and back to rest. */
function rimBend(t: number): number {
  // Two thirds through the rebound the cosine is -1 and the damping 1/3, so a bend of 9 units
  // becomes -3.
  const rebound = segment(t, ...beats.rebound)
  return cubic.out(segment(t, ...beats.bend)) * Math.cos(1.5 * Math.PI * rebound) * (1 - rebound)
}
