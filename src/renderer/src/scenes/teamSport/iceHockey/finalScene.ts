/*
 * Turns the time into the progress of the glide, the freeze and the flash, and hands all three to
 * `drawLastGlide` with the curve and the side's colour. Freezing begins at 0.58, shortly before
 * the glide ends at 0.6.
 */
import { cubic, pulse, segment } from '../../kit/motion'
import { sideColour } from '../../kit/sideColour'
import { drawLastGlide, rinkScene } from './shapes'

/** The puck glides across the rink once more, and time stops with it. */
export const finalScene = rinkScene({
  name: 'final stage',
  inset: 14,
  draw(context, rink, t, presentation) {
    const glide = {
      glided: cubic.out(segment(t, ...beats.glide)),
      frozen: segment(t, ...beats.freeze),
      flash: pulse(t, ...beats.flash),
    }
    drawLastGlide(context, rink, path, glide, sideColour(presentation, presentation.entry.side))
  },
})

const beats = { glide: [0.12, 0.6], freeze: [0.58, 0.78], flash: [0.6, 0.82] } as const

const path = [
  { x: 0.1, y: 0.75 },
  { x: 0.45, y: -0.05 },
  { x: 0.8, y: 0.45 },
] as const
