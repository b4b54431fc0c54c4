/*
 * Answers a page's requests to follow and unfollow teams, players, competitions, matches and
 * moments. Arguments from the page are checked first; for a team, player or competition the alert
 * defaults or level of its sport are then read from the settings, and the follow store makes the
 * change. Unfollowing a match can also take away its reminder rule, a step that the match page
 * shares through unfollowMatch.
 */
import { withoutUndefined } from '../../../core/base/values'
import { isObject } from '../../../core/json/codec'
import type { Event } from '../../../core/model/Event'
import { AppSettings } from '../../../core/settings/AppSettings'
import { MatchReminderState } from '../../../core/ui/alerts/MatchReminderState'
import type { ApiHandlers } from '../../../shared/RemoteApi'
import type { ApiContext } from '../ApiContext'
import { id, isId, isName, participant, refuse, sport } from '../checks'
import { knownCompetition, knownEvent, plannedEvent } from '../loaded'

export function followsApi({ env }: Pick<ApiContext, 'env'>): ApiHandlers['follows'] {
  const { followStore, settingsStore, state } = env
  return {
    followTeam(team, teamSport, title) {
      const ref = participant(team)
      const key = sport(teamSport)
      const alerts = AppSettings.alertDefaults(settingsStore.settings, key)
      return followStore.followTeam(ref, key, nameOrNone(title), alerts)
    },
    unfollowTeam: (teamId) => followStore.unfollowTeam(id(teamId)),

    followPlayer(value) {
      const player = playerToFollow(value)
      const alerts = AppSettings.playerAlertDefaults(settingsStore.settings, player.sport)
      return followStore.followPlayer(player, alerts)
    },
    unfollowPlayer: (playerId) => followStore.unfollowPlayer(id(playerId)),

    followCompetition(competitionId) {
      // The page sends an id alone, so the sport and the rest come from the copy held in state,
      // and the request is refused when there is none.
      const competition =
        knownCompetition(state, id(competitionId)) ?? refuse('a competition it has not loaded')
      const level = AppSettings.competitionLevel(settingsStore.settings, competition.sport)
      return followStore.followCompetition(competition, level)
    },
    unfollowCompetition: (competitionId) => followStore.unfollowCompetition(id(competitionId)),

    followEvent: (eventId) => followStore.followEvent(plannedEvent(env, eventId)),
    unfollowEvent(eventId) {
      // A match that is not held still loses its follow by id. The reminder step is left out then,
      // since it needs the match itself.
      const match = knownEvent(state, id(eventId))
      if (match) unfollowMatch(env, match)
      else followStore.unfollowEvent(id(eventId))
    },
    unfollowMoment: (momentId) => followStore.unfollowMoment(id(momentId)),

    dismissUnmatched: (entryId) => followStore.dismissUnmatched(id(entryId)),
    clearUnmatchedNotice() {
      followStore.clearUnmatchedNotice()
      // The store keeps quiet about it, since there is nothing to synchronise; but windows show the notice.
      env.changed()
    },
  }
}

/** The match's own reminder goes with its last follow: the bell would otherwise show one that can't come. */
export function unfollowMatch(env: ApiContext['env'], match: Event): void {
  const { followStore, settingsStore } = env
  // The follow must go first: dropsTheRule is asked about the follows that are left. If a followed
  // team still covers the match, its rule stays.
  followStore.unfollowEvent(match.id)
  const hasRule = Object.hasOwn(settingsStore.settings.matchReminderRules, match.id)
  if (!hasRule || !MatchReminderState.dropsTheRule(match, followStore.active)) return
  // Passing undefined as the rule removes the match's own entry, so that the default rule counts
  // for it again.
  settingsStore.setMatchReminder(undefined, match.id, match.startTime, env.now(), env.knownMatchStarts())
}

/**
 * A bad id, name or sport refuses the whole player, while a malformed title, position, number or
 * country is merely left out: a number sent as the text "10" gives a player without a number.
 * Teams that are no array count as an empty list.
 */
function playerToFollow(value: unknown) {
  if (!isObject(value) || !isId(value.id) || !isName(value.name)) {
    return refuse('a player it does not know')
  }
  const { id, name, teams, title, position, number, country } = value
  return withoutUndefined({
    id,
    name,
    sport: sport(value.sport),
    teams: Array.isArray(teams) ? teams.map(participant) : [],
    title: nameOrNone(title),
    position: nameOrNone(position),
    number: Number.isInteger(number) ? (number as number) : undefined,
    country: nameOrNone(country),
  })
}

function nameOrNone(value: unknown): string | undefined {
  return isName(value) ? value : undefined
}
