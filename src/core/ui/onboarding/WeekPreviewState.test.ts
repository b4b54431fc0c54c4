/*
 * Checks which kind of preview comes out when several conditions hold at once, by varying one set
 * of sources that starts with no matches, nothing loaded and the network up.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../../testing/match'
import { WeekAgenda } from '../../calendar/WeekAgenda'
import { FollowedEvent } from '../../follows/FollowedEvent'
import { FollowedTeam } from '../../follows/FollowedTeam'
import { FollowsState } from '../../follows/FollowsState'
import { WeekPreviewState } from './WeekPreviewState'

const team = FollowedTeam.decodeOrThrow({ id: 'fb:tm:1', name: 'Northgate', sport: 'football' })
const ofTeam = FollowsState.make({ teams: [team] })
const ofMatch = FollowsState.make({ events: [FollowedEvent.from(match())] })

it('shows matches as soon as there are any, and else says what is missing', () => {
  const kind = (follows: FollowsState, more: Partial<Parameters<typeof WeekPreviewState.make>[0]> = {}) =>
    WeekPreviewState.make({
      follows,
      agenda: { days: [] },
      loadedTeamIds: new Set(),
      loadedCompetitionIds: new Set(),
      loadedPlayerIds: new Set(),
      isOffline: false,
      ...more,
    }).kind
  const agenda = WeekAgenda.make([match()], kickOff, 'UTC')
  // The order of the checks decides: no follows wins over being offline, and so do a match in the
  // agenda and finished loading. The last case follows a single match, so there is no team,
  // competition or player to wait for and it counts as loaded.
  expect([
    kind(FollowsState.make(), { isOffline: true }),
    kind(ofTeam),
    kind(ofTeam, { isOffline: true }),
    kind(ofTeam, { referenceError: 'No answer.' }),
    kind(ofTeam, { agenda, isOffline: true }),
    kind(ofTeam, { loadedTeamIds: new Set([team.id]), isOffline: true }),
    kind(ofMatch),
  ]).toEqual(['nothingFollowed', 'loading', 'unavailable', 'unavailable', 'ready', 'empty', 'empty'])
})
