import type { AlertLevel } from './AlertLevel'
import type { BySport, Sport } from './Sport'

/** The levels that a person set for the whole app and for single sports. */
export interface AlertLevelBook {
  defaultLevel: AlertLevel
  sportLevels: BySport<AlertLevel>
}

export const AlertLevelBook = {
  level: (book: AlertLevelBook, sport: Sport): AlertLevel => book.sportLevels[sport] ?? book.defaultLevel,

  /** For those who are handed no book. */
  everyMoment: { defaultLevel: 'everyMoment', sportLevels: {} } as Readonly<AlertLevelBook>,
}
