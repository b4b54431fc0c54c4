/*
 * Draws a drawn match as two mirrored bats over a ground line. One raise value moves both grips
 * and turns both angles, and one lean value rocks both, so the sides stay level at every moment.
 */
import { cubic, mix, segment } from '../../kit/motion'
import { sideColours } from '../sideColours'
import { boxScene } from '../teamScene'
import { drawBat, drawGround } from './shapes'

const beats = { raise: [0.2, 0.7], settle: [0.7, 0.85] } as const

/** Nobody won: both sides' bats are raised and meet by their handles, level. */
export const CricketDrawScene = boxScene({
  name: 'draw stage',
  draw(context, box, t, presentation) {
    drawGround(context, box, 14, 146, 70)
    const colours = sideColours(presentation)
    const raised = cubic.inOut(segment(t, ...beats.raise))
    const settled = segment(t, ...beats.settle)
    // The sway starts and ends at 0, so nothing jumps at 0.7 or 0.85.
    const lean = 0.49 + 0.09 * Math.sin(2 * Math.PI * settled) * (1 - settled)
    for (const { side, from, to, flat, direction } of bats) {
      const grip = mix(box.point(from, 64), box.point(to, 14), raised)
      // Half a turn of pi points down, so the blades hang apart below the handles.
      const angle = mix(flat, Math.PI / 2 + direction * lean, raised)
      drawBat(context, grip, box.length(50), angle, colours[side])
    }
  },
})

/**
 * The raised grips end 6 units apart, either side of the middle at 80.
 */
const bats = [
  { side: 'home', from: 68, to: 77, flat: Math.PI, direction: 1 },
  { side: 'away', from: 92, to: 83, flat: 0, direction: -1 },
] as const
