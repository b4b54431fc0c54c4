/*
 * Maps each sport to the function that turns a game and its elapsed time into a course. The
 * `Record` type makes the compiler reject a sport without an entry.
 */
import type { Sport } from '../../src/core/model/Sport'
import { baseball } from './baseball'
import { cricket } from './cricket'
import { esports } from './esports'
import { football } from './football'
import { formula1 } from './formula1'
import type { Play } from './Play'
import { tennis } from './tennis'
import { timed } from './timed'
import { timedRows } from './timedRows'
import { volleyball } from './volleyball'

const nba = timed(timedRows.basketball)
/** Outside America a quarter has ten minutes. */
const shortQuarters = timed({ ...timedRows.basketball, clock: 10, lasts: 23, chances: 42 })

export const plays: Record<Sport, Play> = {
  football,
  esports,
  // The id's prefix picks the rows on each call. Overtime is scaled from them: 42 × 5 / 10 gives
  // 21 chances, as does 50 × 5 / 12 rounded.
  basketball: (game, elapsed) => (game.id.startsWith('nb:') ? nba : shortQuarters)(game, elapsed),
  'american-football': timed(timedRows['american-football']),
  'ice-hockey': timed(timedRows['ice-hockey']),
  cricket,
  rugby: timed(timedRows.rugby),
  handball: timed(timedRows.handball),
  volleyball,
  baseball,
  tennis,
  'formula-1': formula1,
}
