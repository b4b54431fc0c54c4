/*
 * Checks the shield from its stored form to the questions asked of it: which results, standings
 * and delivered notifications stay hidden. Many cases share two finished matches and one set of
 * follows, a football player with two teams and an esports player followed as a team. Where a
 * shield goes through the decoder, its follows are written as stored, kind first and then the id.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { FollowedPlayer } from '../follows/FollowedPlayer'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { Phase } from '../model/Event'
import { ShieldState } from '../settings/ShieldState'
import { DAY } from '../time/iso'
import { ShieldedAlerts } from './ShieldedAlerts'
import { ShieldPolicy } from './ShieldPolicy'

const now = Date.UTC(2026, 9, 17)
const football = match('football', 'finished')
const solo = match('esports', 'finished', { home: side('es:pl:7', 'Mara') })
const follows = FollowsState.make({
  players: [
    FollowedPlayer.decodeOrThrow({
      id: 'fb:pl:9',
      name: 'Ines',
      sport: 'football',
      teamIds: ['fb:tm:1', 'fb:tm:50'],
    }),
  ],
  teams: [FollowedTeam.decodeOrThrow({ id: 'es:pl:7', name: 'Mara', sport: 'esports' })],
})
const shield = (raw: object) => ShieldState.decodeOrThrow(raw)

describe('the stored shield', () => {
  it('reads each member by itself, and the follows row by row', () => {
    // Follows lose single rows: an unknown kind, a missing id, a repeat, a number. In `events` and
    // `watched` one bad value empties the whole member.
    const read = shield({
      follows: ['team:fb:tm:1', 'league:fb:lg:1', 'team', 'moment:derbies:x', 'team:fb:tm:1', 3],
      events: ['fb:m:1', 2],
      watched: { 'fb:m:1': '2026-10-17T00:00:00Z', 'fb:m:2': 'yesterday' },
      catchUp: ['b', 'a', 'b'],
    })
    expect(read).toEqual(
      ShieldState.make({
        follows: [
          { kind: 'team', id: 'fb:tm:1' },
          { kind: 'moment', id: 'derbies:x' },
        ],
        catchUp: new Set(['a', 'b']),
      }),
    )
    expect(ShieldState.encode(read)).toEqual({
      follows: ['team:fb:tm:1', 'moment:derbies:x'],
      events: [],
      watched: {},
      catchUp: ['a', 'b'],
    })
  })

  it('forgets what was watched more than 30 days ago, everywhere at once', () => {
    const state = ShieldState.make({
      events: new Set(['old', 'edge', 'open']),
      catchUp: new Set(['old']),
      watched: { old: now - 30 * DAY - 1, edge: now - 30 * DAY },
    })
    // This changes the state in place. Exactly 30 days is kept; one millisecond more is forgotten,
    // in `events` and `catchUp` too.
    ShieldState.pruneWatched(state, now)
    expect(state).toEqual(
      ShieldState.make({ events: new Set(['edge', 'open']), watched: { edge: now - 30 * DAY } }),
    )
    // The id edge leaves `events` as well, while open stays because it was never watched.
    ShieldState.clearWatched(state)
    expect(state).toEqual(ShieldState.make({ events: new Set(['open']) }))
  })
})

describe('a result hides', () => {
  // The followed player's row works through fb:tm:1, one of his teams and a side of the match. In
  // the last row the watched mark beats a shielded team, competition and id together.
  it.each([
    ['for a shielded team', { follows: ['team:fb:tm:2'] }, football, true],
    ['for a team of a followed player', { follows: ['player:fb:pl:9'] }, football, true],
    ['not for a player who is followed no more', { follows: ['player:fb:pl:8'] }, football, false],
    ['for a player who is himself a side', { follows: ['player:es:pl:7'] }, solo, true],
    ['for a shielded competition', { follows: ['competition:fb:lg:1'] }, football, true],
    ['not for another competition', { follows: ['competition:fb:lg:2'] }, football, false],
    ['for one match', { events: ['fb:m:1'] }, football, true],
    [
      'no more once it was watched',
      {
        follows: ['team:fb:tm:1', 'competition:fb:lg:1'],
        events: ['fb:m:1'],
        watched: { 'fb:m:1': '2026-10-17T00:00:00Z' },
      },
      football,
      false,
    ],
  ])('%s', (_, raw, event, hides) => {
    const settings = { spoilerMode: false, shield: shield(raw) }
    expect(ShieldPolicy.hides(event, settings, follows)).toBe(hides)
    // The global switch is asked first, so it hides even the watched match.
    expect(ShieldPolicy.hides(event, { ...settings, spoilerMode: true }, follows)).toBe(true)
  })

  it('by its id alone only where it was hidden by itself', () => {
    const settings = { spoilerMode: false, shield: shield({ follows: ['team:fb:tm:1'], events: ['fb:m:5'] }) }
    // An id alone carries no sides, so the shielded team can't be recognised in fb:m:1.
    expect(['fb:m:1', 'fb:m:5'].map((id) => ShieldPolicy.hides(id, settings))).toEqual([false, true])
  })
})

it('standings hide under a follow whatever was watched, and while a hidden match has begun', () => {
  const known = {
    'fb:m:1': football,
    'fb:m:2': match('football', 'postponed', { id: 'fb:m:2', competitionId: 'fb:lg:2' }),
  }
  const watched = { 'fb:m:1': '2026-10-17T00:00:00Z' }
  const hides = (raw: object) =>
    ShieldPolicy.shieldsStandings('fb:lg:1', ['fb:tm:1', 'fb:tm:2'], shield(raw), follows, known)
  for (const key of ['competition:fb:lg:1', 'player:fb:pl:9']) {
    // The watched mark lifts only the match itself. The player's shield reaches the table through
    // fb:tm:1.
    expect(hides({ follows: [key], watched })).toBe(true)
  }
  // There is no copy of fb:m:404, so it is skipped; the finished fb:m:1 holds the table back.
  expect(hides({ events: ['fb:m:1', 'fb:m:404'] })).toBe(true)
  expect(hides({ events: ['fb:m:1'], watched })).toBe(false)
  // A postponed match has not begun, so its competition isn't held back.
  expect(ShieldPolicy.standingsHeldBack(shield({ events: ['fb:m:2'] }), known)).toEqual(new Set())
})

it('standings hide after a night, before the service has said what came of the match', () => {
  const held = (phase: Phase, minutes: number) =>
    ShieldPolicy.standingsHeldBack(
      shield({ events: ['fb:m:1'] }),
      { 'fb:m:1': match('football', phase) },
      {},
      kickOff + minutes,
    ).size
  // At its start a match still called scheduled counts as begun, one step earlier it doesn't.
  // Postponed and cancelled ones don't count even at the start.
  expect([held('scheduled', 0), held('scheduled', -1), held('postponed', 0), held('cancelled', 0)]).toEqual([
    1, 0, 0, 0,
  ])
})

it('of the notifications that were shown, those that tell a hidden result are found', () => {
  const state = shield({
    follows: ['player:fb:pl:9'],
    events: ['fb:m:3', 'fb:m:4'],
    watched: { 'fb:m:4': '2026-10-17T00:00:00Z' },
  })
  const ids = ShieldedAlerts.shieldedEventIds(state, [football, solo], follows)
  // fb:m:3 counts by its id though no copy is given, and fb:m:1 through the player's team. fb:m:4
  // was watched, and the esports match has no shielded side.
  expect(ids).toEqual(new Set(['fb:m:3', 'fb:m:1']))
  const delivered = [
    'fb:m:3:goal:fb:m:3:inc:1',
    'fb:m:3:kickoff:-',
    'fb:m:33:goal:x',
    'soon:fb:m:3',
    'rem:fb:m:3:15',
    'fb:m:3:penalty:x',
    'fb:m:3:fullTime:-',
  ]
  // In the first identifier the text up to the third colon is fb:m:3, and the kind after it, goal,
  // tells a result. kickoff and penalty are not among those kinds, fb:m:33 is another id, and the
  // soon and rem forms don't begin with a match id.
  expect(ShieldedAlerts.scoreAlertIds(delivered, ids)).toEqual([delivered[0], delivered[6]])
})
