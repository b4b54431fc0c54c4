/*
 * Checks when `MomentPolicy` holds a scene back, on which surface, and in which variant it plays.
 * Each case starts from a goal of a followed team in a live match and changes only what its row
 * names; `decide` lays those changes over the defaults. Some rows set a later reason beside the
 * expected one, and so test the order of the reasons too.
 */
import { describe, expect, test } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { moment } from '../../testing/moment'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { AlertLevel } from '../model/AlertLevel'
import type { SportsMoment } from '../moments/SportsMoment'
import { AppSettings } from '../settings/AppSettings'
import { type Disposition, MomentPolicy, PolicyDecision, type PolicyInput } from './MomentPolicy'
import { PresentationEntry } from './PresentationEntry'

/**
 * With the level `startAndResult` the team is still followed but a goal gives no reason to play,
 * which is what sets `belowLevel` apart from `noReason`.
 */
const team = (level?: AlertLevel) =>
  FollowsState.make({
    teams: [FollowedTeam.make({ id: 'fb:tm:1', name: 'N', sport: 'football', level, alertKinds: new Set() })],
  })
/**
 * Her team plays in `event`, so hiding her matches hides this one, though the match itself isn't
 * on the shield's list.
 */
const ada = FollowedPlayer.decodeOrThrow({ id: 'ada', name: 'Ada', sport: 'football', teamIds: ['fb:tm:1'] })
const event = match('football', 'live')
/**
 * The stored `teamFollow` counts only when the match's copy is gone; otherwise the reasons are
 * worked out anew from the follows. Hence the unfollowed goal without a copy still plays.
 */
const goal = (fields: Partial<SportsMoment> = {}) =>
  PresentationEntry.make(moment('goal', fields), new Set(['teamFollow']))

type Asked = Partial<Omit<PolicyInput, 'settings'>> & { settings?: Partial<AppSettings> }

/**
 * `settings` is taken apart from the rest to be merged field by field. The fixed time zone keeps
 * the quiet hours from depending on the machine's own.
 */
function decide({ settings, ...asked }: Asked = {}, entry = goal(), mode: 'full' | 'compact' = 'full') {
  return MomentPolicy.decide(entry, mode, {
    follows: team(),
    allFollows: FollowsState.make(),
    statuses: {},
    event,
    now: kickOff,
    reduceMotion: false,
    menuAvailable: false,
    notchAvailable: true,
    ...asked,
    settings: { ...AppSettings.make(), timeZoneId: 'UTC', ...settings },
  })
}

/**
 * Minutes since midnight: 900 is 15:00, the minute of `kickOff` in UTC. The span from 900 to 420
 * runs past midnight and includes its start; the one from 420 to 900 leaves out its end, so the
 * scene plays.
 */
const quiet = (startMinutes: number, endMinutes: number) => ({
  quietHours: { enabled: true, startMinutes, endMinutes },
})
/**
 * Names the match by its id alone, so it is hidden even when `event` is undefined.
 */
const shield = { follows: [], events: new Set([event.id]), watched: {}, catchUp: new Set<string>() }

// These reasons are settled before either surface is looked at, so both must give the same answer.
// The tray is made available, or the rows that play would find it `unavailable`.
describe('a scene is held back', () => {
  test.each<[Disposition | undefined, string, Asked]>([
    [undefined, 'never without a reason', {}],
    [
      'animationsOff',
      'scenes off, first of all',
      { settings: { animationsEnabled: false, spoilerMode: true } },
    ],
    ['scoresHidden', 'scores hidden', { settings: { spoilerMode: true, animationMode: 'quiet' } }],
    ['scoresHidden', 'the match to be watched later', { settings: { shield } }],
    [
      'scoresHidden',
      'a player whose matches are hidden',
      {
        settings: { shield: { ...shield, events: new Set(), follows: [{ kind: 'player', id: 'ada' }] } },
        allFollows: FollowsState.make({ players: [ada] }),
      },
    ],
    ['scoresHidden', 'and its copy gone', { settings: { shield }, event: undefined }],
    ['quietMode', 'quiet mode', { settings: { animationMode: 'quiet', ...quiet(0, 1439) } }],
    ['quietHours', 'quiet hours from this minute', { settings: quiet(900, 420) }],
    [undefined, 'quiet hours to this minute', { settings: quiet(420, 900) }],
    ['muted', 'the match muted', { settings: { mutedUntil: { [event.id]: kickOff + 1 } } }],
    [undefined, 'a mute that ends now', { settings: { mutedUntil: { [event.id]: kickOff } } }],
    ['keyDisabled', 'goals off', { settings: { disabledAnimationKeys: new Set(['football.goal']) } }],
    [undefined, 'assists off', { settings: { disabledAnimationKeys: new Set(['football.assist']) } }],
    ['belowLevel', 'a quieter level', { follows: team('startAndResult') }],
    ['noReason', 'the team unfollowed', { follows: FollowsState.make() }],
    [undefined, 'unfollowed, but no copy to tell', { follows: FollowsState.make(), event: undefined }],
  ])('%s: %s', (disposition, _, asked) => {
    const { menu, notch } = decide({ menuAvailable: true, ...asked })
    const expected = disposition ? { kind: 'suppressed', disposition } : { kind: 'play' }
    expect([menu, notch]).toEqual([expected, expected])
  })

  // A surface that is switched off says so even when it is also missing, as the second row shows.
  // One available surface is enough to play: with the tray there, each of these scenes does.
  test.each<[string, Asked, string]>([
    ['the bar off', { settings: { islandEnabled: false } }, 'surfaceOff'],
    [
      'its scenes off, and not on a display',
      { settings: { islandFlashes: false }, notchAvailable: false },
      'surfaceOff',
    ],
    ['the bar not on a display', { notchAvailable: false }, 'unavailable'],
  ])('on the score bar alone: %s', (_, asked, expected) => {
    const decision = decide(asked)
    const { notch } = decision
    expect(notch.kind === 'suppressed' ? notch.disposition : notch.kind).toBe(expected)
    expect(PolicyDecision.plays(decision)).toBe(false)
    expect(PolicyDecision.plays(decide({ ...asked, menuAvailable: true }))).toBe(true)
  })
})

// No motion outranks a detail, and a detail outranks the queue's mode: the last case sets all
// three and gets the still.
test('a crowd or a mere detail make it short, and no motion makes it a still', () => {
  const detail = goal({ isDetailUpdate: true })
  expect(decide().variant).toBe('full')
  expect(decide({}, goal(), 'compact').variant).toBe('compact')
  expect(decide({}, detail).variant).toBe('compact')
  expect(decide({ reduceMotion: true }, detail, 'compact').variant).toBe('reducedMotion')
})
