/*
 * Checks how the context of a tick is derived from follows and settings, and what it then lets a
 * match or a followed player send. The cases on match alerts go through `allowed`, which builds a
 * new context from partial follows and lists the kinds for one live football match alphabetically.
 * The clock stands at kick-off throughout, so gaps, mutes and quiet hours are measured from there.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedEvent } from '../follows/FollowedEvent'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import { AlertCandidate } from '../happenings/AlertCandidate'
import type { AlertKind } from '../model/AlertKind'
import type { PlayerStatus } from '../model/PlayerStatus'
import { AppSettings } from '../settings/AppSettings'
import { FocusOverride } from '../settings/FocusOverride'
import { AlertContext } from './AlertContext'

const event = match('football', 'live')
const league = FollowedCompetition.make({
  id: 'fb:lg:1',
  name: 'First League',
  sport: 'football',
  level: 'everyMoment',
})
/**
 * Called without kinds, it gives a team that is followed but asks for nothing, which is enough to
 * silence the competition.
 */
const team = (id: string, ...kinds: AlertKind[]) =>
  FollowedTeam.make({ id, name: id, sport: 'football', alertKinds: new Set(kinds) })
/**
 * Mixes a kind about the player himself with one about the whole match: `allowedKinds` takes over
 * just those in `AlertKind.matchLevel`, here `fullTime`.
 */
const player = FollowedPlayer.make({
  id: 'fb:pl:9',
  name: 'Ada Lind',
  sport: 'football',
  teamIds: ['fb:tm:1'],
  teamNames: [],
  alertKinds: new Set(['playerGoal', 'fullTime']),
})

const context = (
  follows: Partial<FollowsState>,
  options: Partial<Parameters<typeof AlertContext.make>[0]> = {},
) =>
  AlertContext.make({
    follows: FollowsState.make(follows),
    settings: AppSettings.make(),
    now: kickOff,
    ...options,
  })
const allowed = (...options: Parameters<typeof context>) =>
  [...AlertContext.allowedKinds(context(...options), event)].sort()

it('an absence is a gap of more than ten minutes, and needs an earlier tick', () => {
  // A missing gap stays undefined through `&&`. 600_000 ms is exactly the threshold of 600
  // seconds, and the comparison is strict, so it takes one millisecond more to count as away.
  const gaps = [undefined, 600_000, 600_001].map((gap) => context({}, { lastTickAt: gap && kickOff - gap }))
  expect(gaps.map(AlertContext.isFirstTick)).toEqual([true, false, false])
  expect(gaps.map(AlertContext.isAway)).toEqual([false, false, true])
})

describe('what a match may send', () => {
  const everything = ['fullTime', 'goal', 'kickoff', 'redCard']

  it('comes from its competition unless one of its teams is followed, never from a follow of its own', () => {
    expect(allowed({ competitions: [league] })).toEqual(everything)
    expect(allowed({ events: [FollowedEvent.from(event)] })).toEqual([])
    expect(allowed({ competitions: [league], teams: [team('fb:tm:1')] })).toEqual([])
    // The kinds of both sides are united, so either team can add to what the match sends.
    expect(allowed({ teams: [team('fb:tm:1', 'goal'), team('fb:tm:2', 'fullTime')] })).toEqual([
      'fullTime',
      'goal',
    ])
  })

  it('includes what its players are followed for, unless they are left out', () => {
    // Statuses are keyed by match and then by player. A player on the bench still counts as
    // present, while an absent one takes his kinds with him.
    const as = (status: PlayerStatus) =>
      allowed({ players: [player] }, { playerStatus: { [event.id]: { [player.id]: status } } })
    expect(allowed({ players: [player] })).toEqual(['fullTime'])
    expect([as('bench'), as('absent')]).toEqual([['fullTime'], []])
  })

  it('lacks what the service doesn’t cover and what would tell a hidden score', () => {
    const follows = { competitions: [league] }
    // Every kind offered for football is struck out, even `kickoff`, whoever asked for it.
    expect(allowed(follows, { resultsOnlyCompetitionIds: new Set([league.id]) })).toEqual([])
    const settings = AppSettings.make()
    AppSettings.setScoresChoice(settings, 'justRemindMe')
    expect(allowed(follows, { settings })).toEqual(['kickoff'])
  })

  it('is nothing while it waits on the catch-up list', () => {
    const settings = AppSettings.make()
    // Being shielded and waiting for catch-up are separate entries. The second stops everything
    // until `watched` has an entry for the match.
    settings.shield.events.add(event.id)
    settings.shield.catchUp.add(event.id)
    expect(allowed({ competitions: [league] }, { settings })).toEqual([])
    settings.shield.watched[event.id] = kickOff
    // Goals are back as well, so watching the match lifts the shield on its scores and not just
    // the wait.
    expect(allowed({ competitions: [league] }, { settings })).toEqual(everything)
  })
})

it('a player’s alert goes when his follow asks for it and he plays', () => {
  const incident = { id: 'g', type: 'goal', minute: 1, side: 'home' } as const
  const goal = AlertCandidate.forPlayer('playerGoal', event, incident, player)
  const card = AlertCandidate.forPlayer('playerCard', event, incident, player)
  const playerStatus = { [event.id]: { [player.id]: 'absent' } } as const
  // Shielded but not on the catch-up list, so the refusal comes from the hidden score.
  const hidden = AppSettings.make()
  hidden.shield.events.add(event.id)

  // Asks for cards under another id. Kind and player must match within one follow, so this can't
  // let the first player's card through.
  const booked = { ...player, id: 'fb:pl:8', alertKinds: new Set<AlertKind>(['playerCard']) }
  const follows = { players: [player, booked] }
  expect(AlertContext.allows(context(follows), goal)).toBe(true)
  expect(AlertContext.allows(context(follows), card)).toBe(false)
  expect(AlertContext.allows(context({}), goal)).toBe(false)
  for (const options of [
    { playerStatus },
    { settings: hidden },
    { resultsOnlyCompetitionIds: new Set(['fb:lg:1']) },
  ]) {
    expect(AlertContext.allows(context(follows, options), goal)).toBe(false)
  }
})

it('reads mutes, quiet hours and the focus from the settings', () => {
  const settings = AppSettings.make()
  // Minute 0 in this zone is the start of the window, which counts as inside it.
  settings.timeZoneId = 'Asia/Tokyo'
  // The match kicks off at midnight in Tokyo.
  settings.quietHours = { enabled: true, startMinutes: 0, endMinutes: 60 }
  // A mute must end after `now` to hold: the one ending exactly at kick-off is already over.
  settings.mutedUntil = { 'fb:m:1': kickOff + 1, 'fb:m:2': kickOff }
  settings.focusOverride = FocusOverride.make(undefined, true)!
  const made = context({}, { settings })
  expect([made.isQuietHours, made.remindersOnly]).toEqual([true, true])
  expect([...made.mutedEventIds]).toEqual(['fb:m:1'])
})
