/*
 * Finds the follows that speak for one match and reduces each to its key, with a rule and a sound
 * where it sets them. The result runs from the home team's follow to the away team's, then
 * players, the competition and moments. Passing a level book does more than drop silent teams and
 * players: it also changes which competition setting counts, and lets a followed team shut the
 * competition out.
 */
import { firstById } from '../base/firstById'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedMoment } from '../follows/FollowedMoment'
import type { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import type { FollowKey, FollowKind } from '../follows/FollowKey'
import type { FollowsState } from '../follows/FollowsState'
import { AlertLevel } from '../model/AlertLevel'
import type { AlertLevelBook } from '../model/AlertLevelBook'
import { CompetitionAlerting } from '../model/CompetitionAlerting'
import type { Event } from '../model/Event'
import { type PlayerStatuses, PlayerStatusRules } from '../model/PlayerStatus'
import type { ReminderRule } from '../model/ReminderRule'

/**
 * A common shape for four kinds of follow, so that callers can look for a rule or a sound without
 * knowing the kind.
 */
export interface CoveringFollow {
  key: FollowKey
  /** Absent for a follow that takes the default rule. */
  reminder?: ReminderRule
  sound?: string
}

/**
 * The follows that a match's reminders, sound and Shortcut come from, the first to decide first. Without a
 * level book, a silent follow covers its matches too.
 */
export function covering(
  match: Event,
  { teams, players, competitions, moments }: FollowsState,
  statuses: PlayerStatuses,
  levels?: AlertLevelBook,
): CoveringFollow[] {
  const isHeard = (follow: FollowedTeam | FollowedPlayer) =>
    levels === undefined || AlertLevel.keepsReminders(FollowedTeam.effectiveLevel(follow, levels))
  // Without levels the plain all-matches switch counts; with them, the competition's alerting
  // decides.
  const remindsAll = (competition: FollowedCompetition) =>
    levels === undefined
      ? competition.alertsForAllMatches
      : CompetitionAlerting.remindsAllMatches(FollowedCompetition.alerting(competition))

  // A missing side or an unfollowed team adds nothing. The list stays unfiltered here because its
  // length decides below whether the competition is read, and a silent team must count for that.
  const playing = [match.home, match.away].flatMap((side) => (side && firstById(teams).get(side.id)) ?? [])
  const present = PlayerStatusRules.present(match, players, statuses)
  // A followed team speaks for its matches, even to keep them silent.
  const isCompetitionRead = levels === undefined || playing.length === 0
  const competition = isCompetitionRead ? firstById(competitions).get(match.competitionId) : undefined
  // Moments are matched by event id alone, so levels do not affect them.
  return [
    ...playing.filter(isHeard).map((team) => covers('team', team.id, team)),
    ...present.filter(isHeard).map((player) => covers('player', player.id, player)),
    ...(competition && remindsAll(competition) ? [covers('competition', competition.id, competition)] : []),
    ...moments
      .filter(({ eventIds }) => eventIds.includes(match.id))
      .map((moment) => covers('moment', FollowedMoment.id(moment), moment)),
  ]
}

function covers(
  kind: FollowKind,
  id: string,
  { reminder, sound }: Pick<CoveringFollow, 'reminder' | 'sound'>,
): CoveringFollow {
  // A missing rule or sound leaves its key out entirely, so a reader can pass on to the next
  // follow.
  return { key: { kind, id }, ...(reminder && { reminder }), ...(sound !== undefined && { sound }) }
}
