import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { mix, segment } from '../motion'
import { SceneClock } from './SceneClock'

/** One instant of a scene's motion. */
export interface SceneBeat {
  /** From 0 to 1, where everything has settled and stays. */
  readonly t: number
  /** How far the stage has faded in. */
  readonly opacity: number
}

/** Gives the beat of a presentation at a date. */
export type SceneTiming = (presentation: ScenePresentation, date: number) => SceneBeat

const { anticipationEnd } = SceneClock

/** The whole motion; a compact cut joins it where its anticipation ends, and a still fades its last picture in. */
export const sceneBeat: SceneTiming = (presentation, date) => {
  const progress = SceneClock.of(presentation).progress(date)
  const { variant } = presentation
  if (variant === 'reducedMotion') return { t: 1, opacity: progress }
  return { t: variant === 'compact' ? mix(anticipationEnd, 1, progress) : progress, opacity: 1 }
}

/** The same, but that what only adds to an earlier scene doesn't play it again: its last picture fades in. */
export const sceneBeatOnce: SceneTiming = (presentation, date) => {
  const { entry, variant } = presentation
  if (!entry.isDetailUpdate || variant === 'reducedMotion') return sceneBeat(presentation, date)
  const progress = SceneClock.of(presentation).progress(date)
  return { t: 1, opacity: segment(progress, 0, anticipationEnd) }
}
