import { areaScene } from '../areaScene'
import { drawFoldingOvertime, roomBesideOvertime } from '../phases/overtime'
import { drawLastGlide } from './shapes'

const beats = {
  glide: [0.42, 0.78],
  freeze: [0.76, 0.92],
  flash: [0.78, 0.94],
} as const

const way = { start: [0.12, 0.72], over: [0.5, 0], end: [0.84, 0.5] } as const

/** Overtime folds away to a crease beyond the rink before the puck's last glide. */
export const IceHockeyFinalOvertimeScene = areaScene('rink', {
  name: 'final overtime stage',
  room: roomBesideOvertime,
  draw(context, rink, t, presentation) {
    drawFoldingOvertime(context, 'rink', rink, t)
    drawLastGlide(context, rink, t, beats, way, presentation)
  },
})
