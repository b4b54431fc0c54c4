import { CGRect } from '../../kit/CGRect'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { sideColour } from '../../kit/sideColour'
import { drawLastGlide, ink, overtimeBand, rinkScene } from './shapes'

/** Overtime folds away to a crease beyond the rink before the puck's last glide. */
export const finalOvertimeScene = rinkScene({
  name: 'final overtime stage',
  room: 0.8,
  draw(context, rink, t, presentation) {
    const { x, y, width, height } = overtimeBand(rink, 1 - cubic.in(segment(t, ...beats.fold)))
    const band = Path.roundedRect(new CGRect(x, y, Math.max(2, width), height), 1)
    context.fill(band, ink.opacity(0.85 - 0.3 * pulse(t, ...beats.wake)))

    const glide = {
      glided: cubic.out(segment(t, ...beats.glide)),
      frozen: segment(t, ...beats.freeze),
      flash: pulse(t, ...beats.flash),
    }
    drawLastGlide(context, rink, path, glide, sideColour(presentation, presentation.entry.side))
  },
})

const beats = {
  wake: [0, 0.2],
  fold: [0.2, 0.42],
  glide: [0.42, 0.78],
  freeze: [0.76, 0.92],
  flash: [0.78, 0.94],
} as const

const path = [
  { x: 0.12, y: 0.72 },
  { x: 0.5, y: 0 },
  { x: 0.84, y: 0.5 },
] as const
