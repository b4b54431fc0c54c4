import { sameValue } from '../base/values'
import { AlertLevel } from '../model/AlertLevel'
import { AlertLevelBook } from '../model/AlertLevelBook'
import { CompetitionAlerting, isCustom } from '../model/CompetitionAlerting'
import type { FollowedCompetition } from './FollowedCompetition'
import type { FollowedPlayer } from './FollowedPlayer'
import { FollowedTeam } from './FollowedTeam'
import type { FollowsState } from './FollowsState'

type Level = AlertLevel | undefined
/** The alert kinds that a level stands for. */
type Preset = typeof AlertLevel.teamAlertKinds

/** What an alert level writes into a follow. */
export const FollowLevel = {
  ofTeam: (level: Level, team: FollowedTeam, book: AlertLevelBook) =>
    withPreset(level, team, book, AlertLevel.teamAlertKinds),

  ofPlayer: (level: Level, player: FollowedPlayer, book: AlertLevelBook) =>
    withPreset(level, player, book, AlertLevel.playerAlertKinds),

  /** Written so that a reader who knows only the switches behaves nearly as the level asks. */
  ofCompetition(level: Level) {
    const reaches = (floor: AlertLevel) => level !== undefined && !AlertLevel.lessThan(level, floor)
    return {
      level,
      alertsForAllMatches: reaches('remindersOnly'),
      animationsForAllMatches: reaches('startAndResult'),
    }
  },

  /**
   * After a change of the app's level or a sport's: follows that inherit it and keep its preset take the new one, and so
   * do competitions that stand for clubs and still have the old one.
   */
  changed(follows: FollowsState, old: AlertLevelBook, now: AlertLevelBook): FollowsState {
    const takesPreset =
      (preset: Preset) =>
      <Follow extends FollowedTeam | FollowedPlayer>(follow: Follow): Follow => {
        const under = (book: AlertLevelBook) =>
          preset(FollowedTeam.effectiveLevel(follow, book), follow.sport)
        const was = under(old)
        const becomes = under(now)
        const keeps =
          follow.level !== undefined || sameValue(was, becomes) || isCustom(follow.alertKinds, was)
        return keeps ? follow : { ...follow, alertKinds: becomes }
      }
    const takesLevel = (followed: FollowedCompetition): FollowedCompetition => {
      const { sport, level } = followed
      const keeps = !CompetitionAlerting.standsForClubs(sport) || level !== AlertLevelBook.level(old, sport)
      return keeps
        ? followed
        : { ...followed, ...FollowLevel.ofCompetition(AlertLevelBook.level(now, sport)) }
    }
    return {
      ...follows,
      competitions: follows.competitions.map(takesLevel),
      teams: follows.teams.map(takesPreset(AlertLevel.teamAlertKinds)),
      players: follows.players.map(takesPreset(AlertLevel.playerAlertKinds)),
    }
  },
}

function withPreset(
  level: Level,
  follow: FollowedTeam | FollowedPlayer,
  book: AlertLevelBook,
  preset: Preset,
) {
  return { level, alertKinds: preset(FollowedTeam.effectiveLevel({ ...follow, level }, book), follow.sport) }
}
