import { areaScene } from '../areaScene'
import { drawClosingCourt } from './shapes'

const beats = { slide: [0.2, 0.65], close: [0.6, 0.8] } as const

/** The goals meet in the middle, and the court closes for good. */
export const HandballFullTimeScene = areaScene('handballCourt', {
  name: 'full time stage',
  inset: 10,
  draw(context, court, t, presentation) {
    drawClosingCourt(context, court, t, beats, presentation)
  },
})
