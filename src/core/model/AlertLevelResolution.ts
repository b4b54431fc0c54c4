import type { AlertLevel } from './AlertLevel'
import { AlertLevelBook } from './AlertLevelBook'
import type { CompetitionAlerting } from './CompetitionAlerting'
import type { Sport } from './Sport'

/** What decides the level of a followed team or player. */
interface Levelled {
  readonly sport: Sport
  readonly level?: AlertLevel
}

/** What decides how a followed competition alerts. */
interface Switched {
  readonly level?: AlertLevel
  readonly alertsForAllMatches: boolean
  readonly animationsForAllMatches: boolean
}

/** Which alert level applies to a follow: its own, else its sport's, else the app's. */
export const AlertLevelResolution = {
  teamEffectiveLevel: effectiveLevel,
  playerEffectiveLevel: effectiveLevel,

  alerting(competition: Switched): CompetitionAlerting {
    const { level, alertsForAllMatches, animationsForAllMatches } = competition
    if (level !== undefined) return { kind: 'level', level }
    return { kind: 'legacy', alerts: alertsForAllMatches, animations: animationsForAllMatches }
  },
}

function effectiveLevel(follow: Levelled, book: AlertLevelBook): AlertLevel {
  return follow.level ?? AlertLevelBook.level(book, follow.sport)
}
