import { areaScene } from '../areaScene'
import { drawFoldingOvertime, roomBesideOvertime } from '../phases/overtime'
import { drawLastGlide } from './shapes'

const beats = {
  glide: [0.42, 0.78],
  freeze: [0.76, 0.92],
  flash: [0.78, 0.94],
} as const

/** Overtime folds away to a crease beyond the rink before the puck's last glide. */
export const finalOvertimeScene = areaScene('rink', {
  name: 'final overtime stage',
  room: roomBesideOvertime,
  draw(context, rink, t, presentation) {
    drawFoldingOvertime(context, rink, t)
    drawLastGlide(context, rink, t, beats, presentation)
  },
})
