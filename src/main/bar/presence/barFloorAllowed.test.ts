/*
 * Pins down when a live football match may bring the score bar up by itself, and when a mute or a
 * quiet hour silences it. Both tables use the one event at the top: the first varies the settings
 * against a fixed instant, the second varies the follows and the default level. The tables call
 * the functions directly, so no bar or clock is involved.
 */
import { expect, test } from 'vitest'
import { FollowedCompetition } from '../../../core/follows/FollowedCompetition'
import { FollowedEvent } from '../../../core/follows/FollowedEvent'
import { FollowedTeam } from '../../../core/follows/FollowedTeam'
import { FollowsState } from '../../../core/follows/FollowsState'
import type { AlertLevel } from '../../../core/model/AlertLevel'
import { AppSettings } from '../../../core/settings/AppSettings'
import { kickOff, match } from '../../../testing/match'
import { barFloorAllowed, isBarSilenced } from './barFloorAllowed'

const event = match('football', 'live')
const events = [FollowedEvent.from(event)]
/**
 * Without a level the key is left out altogether, and the team then goes by the book's level.
 */
const team = (id: string, level?: AlertLevel) =>
  FollowedTeam.decodeOrThrow({ id, sport: 'football', name: id, ...(level && { level }) })
const league = (how: { level?: AlertLevel; animationsForAllMatches?: boolean }) =>
  FollowedCompetition.make({ id: 'fb:lg:1', sport: 'football', name: 'First League', ...how })

/**
 * This is one side of the match and 'fb:tm:2' the other; a team outside it would cover nothing,
 * and the answer would be true.
 */
const quietSide = team('fb:tm:1', 'silent')

// A mute ends at its very instant: until `kickOff + 1` it still holds at `kickOff`, until
// `kickOff` it no longer does. Minutes 900 to 901 are 15:00 to 15:01.
test.each<[string, Partial<AppSettings>, boolean]>([
  ['muted', { mutedUntil: { [event.id]: kickOff + 1 } }, true],
  ['muted until now', { mutedUntil: { [event.id]: kickOff } }, false],
  ['of a muted sport', { mutedSports: new Set(['football']) }, false],
  ['in quiet hours', { quietHours: { enabled: true, startMinutes: 900, endMinutes: 901 } }, true],
])('tells whether a match %s leaves the bar down', (_which, settings, isSilenced) => {
  // Quiet hours are minutes of the local day, so the zone is fixed to make the result the same on
  // every machine.
  const chosen = { ...AppSettings.make(), timeZoneId: 'UTC', ...settings }
  expect(isBarSilenced(event, chosen, kickOff)).toBe(isSilenced)
})

test.each<[string, Partial<FollowsState>, AlertLevel, boolean]>([
  ['covered by nothing', {}, 'silent', true],
  ['followed by itself', { events }, 'startAndResult', true],
  ['followed by itself, quietly', { events }, 'remindersOnly', false],
  ['of a quiet side', { teams: [quietSide] }, 'everyMoment', false],
  ['of a quiet side and a loud one', { teams: [quietSide, team('fb:tm:2')] }, 'everyMoment', true],
  [
    'of a quiet side in a loud league',
    { teams: [quietSide], competitions: [league({ level: 'everyMoment' })] },
    'everyMoment',
    false,
  ],
  ['of a league with scenes', { competitions: [league({ animationsForAllMatches: true })] }, 'silent', true],
  ['of a league as loud as its sport', { competitions: [league({})] }, 'everyMoment', true],
  ['of a league in a quiet sport', { competitions: [league({})] }, 'remindersOnly', false],
  ['of a quiet league', { competitions: [league({ level: 'remindersOnly' })] }, 'everyMoment', false],
])('a match %s', (_which, follows, defaultLevel, isAllowed) => {
  // With no level of its own for football, the sport takes the row's default level.
  const book = { defaultLevel, sportLevels: {} }
  expect(barFloorAllowed(event, FollowsState.make(follows), book)).toBe(isAllowed)
})
