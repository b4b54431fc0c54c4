import type { FollowsState } from '../../../core/follows/FollowsState'
import { AlertLevel } from '../../../core/model/AlertLevel'
import { AlertLevelBook } from '../../../core/model/AlertLevelBook'
import { AlertLevelResolution } from '../../../core/model/AlertLevelResolution'
import { CompetitionAlerting } from '../../../core/model/CompetitionAlerting'
import type { Event } from '../../../core/model/Event'
import type { Sport } from '../../../core/model/Sport'
import { AppSettings } from '../../../core/settings/AppSettings'
import { QuietHours } from '../../../core/settings/QuietHours'

/**
 * Whether a match may bring the score bar up by itself: not where every follow that covers it is too quiet for
 * scenes. A match that no follow covers was pinned, or belongs to a followed player or moment.
 */
export function barFloorAllowed(event: Event, follows: FollowsState, book: AlertLevelBook): boolean {
  const { id, sport, competitionId, home, away } = event
  const teams = follows.teams.filter((team) => team.id === home?.id || team.id === away?.id)
  const competitions = follows.competitions.filter((followed) => followed.id === competitionId)
  const coveredBy = [
    ...follows.events
      .filter((followed) => followed.id === id)
      .map(() => AlertLevel.playsScenes(AlertLevelBook.level(book, sport))),
    ...teams.map((team) => AlertLevel.playsScenes(AlertLevelResolution.teamEffectiveLevel(team, book))),
    ...(teams.length > 0 ? [] : competitions).map((followed) =>
      competitionPlays(AlertLevelResolution.alerting(followed), sport, book),
    ),
  ]
  return coveredBy.length === 0 || coveredBy.includes(true)
}

/** Whether it is a quiet hour, or the match is muted. */
export function isBarSilenced({ id }: Event, settings: AppSettings, now: number): boolean {
  return (
    AppSettings.activeMutes(settings, now).has(id) ||
    QuietHours.contains(settings.quietHours, now, AppSettings.timeZone(settings))
  )
}

function competitionPlays(alerting: CompetitionAlerting, sport: Sport, book: AlertLevelBook): boolean {
  if (alerting.kind === 'level') return AlertLevel.playsScenes(alerting.level)
  return alerting.animations || AlertLevel.playsScenes(CompetitionAlerting.notchOnlyLevel(sport, book))
}
