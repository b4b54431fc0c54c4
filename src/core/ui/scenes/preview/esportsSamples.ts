/*
 * Fixes how a sample esports series stands at a number of moments, plus one live row outside the
 * table.
 */
import { type PreviewSample, type PreviewSamples, score } from './PreviewSample'

const won = { phase: 'finished', side: 'home', score: score(2, 0) } as const

/**
 * In map_result the detail names the map just won, while periodLabel has already moved on to 'Map
 * 2'.
 */
export const esportsSamples: PreviewSamples = {
  starting_soon: { phase: 'scheduled' },
  delayed: { phase: 'scheduled' },
  postponed: { phase: 'postponed' },
  cancelled: { phase: 'cancelled' },
  match_live: { periodLabel: 'Map 1', score: score(0, 0) },
  map_result: { periodLabel: 'Map 2', side: 'home', detail: 'Map 1', score: score(1, 0) },
  series_result: won,
  forfeit: won,
  correction: { phase: 'finished', side: 'away', score: score(1, 2) },
}

export const otherEsportsSample: PreviewSample = { periodLabel: 'Map 2', score: score(1, 0) }
