import type { AlertKind } from './AlertKind'
import { AlertLevel } from './AlertLevel'
import { AlertLevelBook } from './AlertLevelBook'
import type { Sport } from './Sport'
import { SportStyle } from './SportStyle'

/** How a followed competition alerts: at a level, like a team, or by the two switches of older follows. */
export type CompetitionAlerting =
  { kind: 'level'; level: AlertLevel } | { kind: 'legacy'; alerts: boolean; animations: boolean }

export const CompetitionAlerting = {
  equals(a: CompetitionAlerting, b: CompetitionAlerting): boolean {
    if (a.kind === 'level') return b.kind === 'level' && a.level === b.level
    return b.kind === 'legacy' && a.alerts === b.alerts && a.animations === b.animations
  },

  /** Where nobody but competitions can be followed, as in Formula 1, these take the clubs' place, and their level. */
  standsForClubs: (sport: Sport): boolean => SportStyle.of(sport).followed === undefined,

  remindsAllMatches: (alerting: CompetitionAlerting): boolean =>
    alerting.kind === 'level' ? AlertLevel.keepsReminders(alerting.level) : alerting.alerts,

  /** The banners that the competition gives its matches; the caller owns the set. */
  bannerKinds(
    alerting: CompetitionAlerting,
    sport: Sport,
    legacyDefaults: ReadonlySet<AlertKind>,
  ): Set<AlertKind> {
    if (alerting.kind === 'level') return AlertLevel.teamAlertKinds(alerting.level, sport)
    return new Set(alerting.alerts ? legacyDefaults : [])
  },

  allowsScene(alerting: CompetitionAlerting, kind: string, sport: Sport, book: AlertLevelBook): boolean {
    if (alerting.kind === 'level') return AlertLevel.allowsScene(alerting.level, kind, sport)
    return (
      alerting.animations ||
      AlertLevel.allowsScene(CompetitionAlerting.notchOnlyLevel(sport, book), kind, sport)
    )
  },

  /** The scenes of a competition that only feeds the score bar: the sport's level, at most the big moments. */
  notchOnlyLevel(sport: Sport, book: AlertLevelBook): AlertLevel {
    const level = AlertLevelBook.level(book, sport)
    return level === 'everyMoment' ? 'bigMoments' : level
  },

  isNotchOnly: (alerting: CompetitionAlerting): boolean =>
    alerting.kind === 'legacy' && !alerting.alerts && !alerting.animations,

  /** The level that the competition's menu ticks. */
  menuLevel: (alerting: CompetitionAlerting): AlertLevel | undefined =>
    alerting.kind === 'level' ? alerting.level : undefined,
}

/** Whether the kinds that a follow stores are no longer those of its level. */
export function isCustom(storedKinds: ReadonlySet<AlertKind>, preset: ReadonlySet<AlertKind>): boolean {
  // Older follows hold a kind that no level offers any more.
  const counted = (kinds: ReadonlySet<AlertKind>) => [...kinds].filter((kind) => kind !== 'startingSoon')
  const stored = counted(storedKinds)
  return stored.length !== counted(preset).length || stored.some((kind) => !preset.has(kind))
}
