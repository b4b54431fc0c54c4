/*
 * Checks how stored follows are decoded, written back and matched against events. The cases on the
 * file feed plain rows through the codecs and compare whole values, so a member left as undefined
 * fails them too. The later ones cover follow keys, the copy of a match, moments, and finally the
 * lookup that joins every list of the state.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { JSONCoding } from '../json/JSONCoding'
import { AlertKind } from '../model/AlertKind'
import { ReminderRule } from '../model/ReminderRule'
import { FollowedEvent } from './FollowedEvent'
import { FollowedMoment } from './FollowedMoment'
import { FollowedPlayer } from './FollowedPlayer'
import { FollowedTeam } from './FollowedTeam'
import { FollowKey } from './FollowKey'
import { FollowsState } from './FollowsState'

/**
 * Holds just the required members, so whatever else a decoded row shows came from a default.
 */
const teamRow = { id: 'fb:tm:1', name: 'Northgate', sport: 'football' }

describe('the follows file', () => {
  it('drops the rows it can not read and keeps the others', () => {
    // An unknown sport and an unknown alert kind each cost their own row. The 2.5 is no integer
    // and `{}` is no list, but those two members are lenient and fall back to 1 and an empty list.
    const follows = FollowsState.decodeOrThrow({
      teams: [{ ...teamRow, sport: 'curling' }, { ...teamRow, alertKinds: ['cornerKick'] }, teamRow],
      footballGeneration: 2.5,
      unmatched: {},
    })
    // `sport` is given again because `teamRow` infers it as plain string, which `make` does not
    // accept.
    expect(follows).toStrictEqual(
      FollowsState.make({
        teams: [
          FollowedTeam.make({ ...teamRow, sport: 'football', alertKinds: AlertKind.defaults('football') }),
        ],
      }),
    )
    // The default for `players` covers a missing list only; an object in its place refuses the
    // whole file.
    expect(FollowsState.decode({ players: {} })).toBeUndefined()
  })

  it('is written in one form', () => {
    const follows = FollowsState.decodeOrThrow({ teams: [teamRow] })
    // Members and alert kinds come out in alphabetical order. The unset reminder is written as
    // null, whereas the unset `unmatchedNotice` is left out.
    expect(JSONCoding.encode(follows, FollowsState.codec)).toBe(
      '{"competitions":[],"events":[],"footballGeneration":1,"moments":[],"players":[],"teams":[{"alertKinds":' +
        '["fullTime","goal","kickoff","redCard"],"id":"fb:tm:1","name":"Northgate","reminder":null,' +
        '"sport":"football"}],"unmatched":[]}',
    )
  })

  it('turns the reminder that older rows held as an alert kind into a rule, once', () => {
    const { off } = ReminderRule
    const reminder = (type: typeof FollowedTeam | typeof FollowedPlayer, row: object) =>
      type.decodeOrThrow({ ...teamRow, ...row }).reminder
    expect(reminder(FollowedTeam, { alertKinds: ['kickoff'] })).toEqual(off)
    expect(reminder(FollowedTeam, { alertKinds: ['kickoff', 'startingSoon'] })).toBeUndefined()
    expect(reminder(FollowedTeam, {})).toBeUndefined()
    // This is the "once": the member is present, so its null means inherit and the old kinds are
    // not consulted. Since writing puts the member in every row, a saved row is not converted
    // again.
    expect(reminder(FollowedTeam, { alertKinds: ['kickoff'], reminder: null })).toBeUndefined()
    // Read as a team, the same row inherits the default instead.
    expect(reminder(FollowedPlayer, {})).toEqual(off)
    expect(reminder(FollowedPlayer, { alertKinds: ['startingSoon'] })).toBeUndefined()
  })
})

it('a follow key is one text, whose id may hold colons', () => {
  expect(FollowKey.decode('team:fb:tm:42')).toEqual({ kind: 'team', id: 'fb:tm:42' })
  // A colon with nothing after it still makes a key, with an empty id; only a text without a colon
  // has no kind.
  expect(FollowKey.decode('team:')).toEqual({ kind: 'team', id: '' })
  expect(() => FollowKey.decodeOrThrow('team')).toThrow('Follow key without a kind: team')
  expect(() => FollowKey.decodeOrThrow('club:1')).toThrow('Unknown follow kind: club:1')
})

it('a followed match keeps what its copy showed', () => {
  // One match covers two rules: the postponed phase sets the flag, and the missing away side
  // becomes "TBA".
  const undecided = match('football', 'postponed', { away: undefined })
  expect(FollowedEvent.from(undecided)).toStrictEqual({
    id: undecided.id,
    sport: 'football',
    homeName: 'Northgate',
    awayName: 'TBA',
    startTime: kickOff,
    isPostponed: true,
  })
  const session = match('formula-1', 'scheduled', { stageName: 'Monaco Grand Prix', round: 'race' })
  expect(FollowedEvent.from(session)).toMatchObject({ homeName: 'Monaco Grand Prix · Race', awayName: '' })
})

it('a moment is known by its kind and scope', () => {
  const derbies = FollowedMoment.make({ kind: 'derbies', scope: 'es:tm:42', name: 'Derbies · Northgate' })
  // `make` left the reminder out, but encoding adds it as null.
  expect(FollowedMoment.encode(derbies)).toStrictEqual({ ...derbies, reminder: null })
  expect(FollowedMoment.id(derbies)).toBe('derbies:es:tm:42')
  // Only the first colon separates, so the team id keeps its own two.
  expect(FollowedMoment.scope('derbies:es:tm:42')).toBe('es:tm:42')
  expect(FollowedMoment.scope('derbies')).toBeUndefined()
  // For derbies the sport follows from the team id, `es:` or `fb:`, and for the top tier from the
  // scope itself. Grand finals are esports and national teams football whatever the scope says.
  const sports = [
    derbies,
    { ...derbies, scope: 'fb:tm:42' },
    { kind: 'topTier', scope: 'football' },
    { kind: 'topTier', scope: 'esports' },
    { kind: 'grandFinals', scope: 'counter-strike' },
    { kind: 'nationalTeams', scope: 'FR' },
  ] as const
  expect(sports.map(FollowedMoment.sport)).toEqual([
    'esports',
    'football',
    'football',
    'esports',
    'esports',
    'football',
  ])
})

it('reads the matches of every sort of follow', () => {
  const player = { ...teamRow, id: 'fb:pl:1', teamIds: ['fb:tm:3'] }
  const moment = { kind: 'nationalTeams', scope: 'FR', name: 'France', eventIds: ['fb:m:9'] }
  const event = FollowedEvent.encode(FollowedEvent.from(match('football', 'scheduled', { id: 'fb:m:8' })))
  const follows = FollowsState.decodeOrThrow({
    teams: [{ ...teamRow, id: 'fb:tm:2' }],
    players: [player],
    competitions: [{ ...teamRow, id: 'fb:lg:5' }],
    moments: [moment],
    events: [event],
  })
  // The overrides are spread last, so each case below changes one thing about a match that no
  // follow touches.
  const reads = (overrides: Parameters<typeof match>[2]) =>
    FollowsState.reads(
      follows,
      match('football', 'scheduled', { home: side('fb:tm:7', 'X'), away: undefined, ...overrides }),
    )
  // Without this the true results would prove nothing, as the base match might already be read.
  expect(reads({})).toBe(false)
  // In order, these are reached through the followed team, the player's team, the competition, the
  // single match and the moment's listed matches.
  for (const overrides of [
    { away: side('fb:tm:2', 'Southport') },
    { home: side('fb:tm:3', 'Eastham') },
    { competitionId: 'fb:lg:5' },
    { id: 'fb:m:8' },
    { id: 'fb:m:9' },
  ]) {
    expect(reads(overrides)).toBe(true)
  }
})
