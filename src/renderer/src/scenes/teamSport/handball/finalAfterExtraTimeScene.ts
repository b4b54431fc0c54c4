import { areaScene } from '../areaScene'
import { drawFoldingOvertime, roomBesideOvertime } from '../phases/overtime'
import { drawClosingCourt } from './shapes'

const beats = { slide: [0.42, 0.76], close: [0.74, 0.9] } as const

/** Extra time folds away to a crease beyond the court before the court closes as at full time. */
export const finalAfterExtraTimeScene = areaScene('handballCourt', {
  name: 'final after extra time stage',
  room: roomBesideOvertime,
  draw(context, court, t, presentation) {
    drawClosingCourt(context, court, t, beats, presentation)
    drawFoldingOvertime(context, court, t)
  },
})
