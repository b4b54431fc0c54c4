/*
 * Checks what may be shown of a match under the global switch and under the shield. Most cases
 * pair one live match with settings built from a partial shield, then read the answer for scores,
 * match detail or standings.
 */
import { expect, it } from 'vitest'
import { match } from '../../testing/match'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { ShieldState } from '../settings/ShieldState'
import { ScoresVisibility } from './ScoresVisibility'

const { hidesScores, hidesStandings, make, showsDetail } = ScoresVisibility
const live = match('football', 'live')
const settings = (spoilerMode: boolean, shield: Partial<ShieldState> = {}) => ({
  spoilerMode,
  shield: ShieldState.make(shield),
})
/**
 * `for` is a reserved word and can't be destructured under its own name, so it is called on the
 * object.
 */
const isHidden = (...args: Parameters<typeof ScoresVisibility.for>) =>
  hidesScores(ScoresVisibility.for(...args))

it('hides everything under "Just remind me", and what the shield covers until it is watched', () => {
  const watchLater = { events: new Set([live.id]) }
  const watched = { ...watchLater, watched: { [live.id]: 1 } }
  // The match is marked watched here, and the global switch still hides it.
  expect(make(settings(true, watched), live)).toEqual({
    showsScores: false,
    showsResults: false,
    showsClock: false,
    playsScenes: false,
  })
  expect(isHidden(live, settings(false, watchLater))).toBe(true)
  expect(isHidden(live, settings(false, watched))).toBe(false)
  // Without a match the shield isn't asked.
  expect(hidesScores(make(settings(false, watchLater)))).toBe(false)

  const shieldsPlayer = settings(false, { follows: [{ kind: 'player', id: 'fb:p:1' }] })
  const player = FollowedPlayer.make({
    id: 'fb:p:1',
    name: 'A. Player',
    sport: 'football',
    teamIds: [live.home!.id],
    teamNames: [],
    alertKinds: new Set(),
  })
  expect(isHidden(live, shieldsPlayer, { teams: [], players: [player] })).toBe(true)
  // Without follows the player can't be found, so his shield reaches no team.
  expect(isHidden(live, shieldsPlayer)).toBe(false)
})

it('keeps the detail of a match that has not begun', () => {
  const phases = (['scheduled', 'live', 'break', 'finished', 'postponed', 'cancelled'] as const).filter(
    (phase) => showsDetail(match('football', phase), true),
  )
  expect(phases).toEqual(['scheduled', 'postponed', 'cancelled'])
  expect(showsDetail(live, false)).toBe(true)
  // An abandoned match is the exception among the cancelled: its detail stays hidden.
  expect(showsDetail(match('football', 'cancelled', { status: { detail: 'Abandoned' } }), true)).toBe(false)
})

it('hides the standings that would tell a hidden result', () => {
  const { competitionId } = live
  const watchLater = settings(false, { events: new Set([live.id]) })
  const hides = (copy: typeof live) =>
    hidesStandings(competitionId, [], watchLater, undefined, { [copy.id]: copy })
  expect(hides(live)).toBe(true)
  // No `now` is passed, so the time counts as before any start and a scheduled match holds nothing
  // back.
  expect(hides(match('football', 'scheduled'))).toBe(false)
  const shieldsTeam = settings(false, {
    follows: [{ kind: 'team', id: 'fb:tm:9' }],
    watched: { [live.id]: 1 },
  })
  // Having watched the match doesn't help, because the shielded team stands in the table.
  expect(hidesStandings(competitionId, ['fb:tm:9'], shieldsTeam)).toBe(true)
  expect(hidesStandings(competitionId, ['fb:tm:8'], shieldsTeam)).toBe(false)
  expect(hidesStandings(competitionId, [], settings(true))).toBe(true)
})
