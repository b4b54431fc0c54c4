import { areaScene } from '../areaScene'
import { drawFoldingOvertime } from '../phases/overtime'
import { drawClosingCourt } from './shapes'

const beats = { fold: [0, 0.3], slide: [0.3, 0.68], close: [0.66, 0.85] } as const

/** Extra time folds away to a crease beyond the court before the court closes as at full time. */
export const HandballFinalAfterExtraTimeScene = areaScene('handballCourt', {
  name: 'final after extra time stage',
  inset: 10,
  room: 0.82,
  draw(context, court, t, presentation) {
    drawClosingCourt(context, court, t, beats, presentation)
    drawFoldingOvertime(context, 'handballCourt', court, t, beats.fold)
  },
})
