/*
 * Pins down how a served match is read: which faults reject it, which cost only the member they
 * sit in, and what is written back. One rich match with its members filled in is the base, and
 * each case lays its changes over it through a shallow spread, so a changed member replaces the
 * whole of the old one. The last tests cover lists of matches and the small questions asked of a
 * match that was read.
 */
import { describe, expect, it } from 'vitest'
import { JSONCoding } from '../json/JSONCoding'
import { writeSorted } from '../json/writeSorted'
import { Event } from './Event'
import { KnownSportRows } from './lists'
import { StakesTag } from './StakesTag'

/**
 * Used both for the first segment and, with two more members, for the whole match.
 */
const stats = { stats: [{ key: 'possession', home: 61.5, away: 38.5 }], source: 'feed', final: true }
const side = { id: 'fb:tm:1', name: 'Northgate', shortName: 'NOR', artwork: { badge: '/v1/img/team/1' } }
const eleven = { starting: [{ id: 'fb:pl:9', name: 'Ada Lind', number: 9 }], bench: [] }

/** Every member that a match can have. */
const rich = {
  id: 'fb:m:1',
  sport: 'football',
  title: 'dota-2',
  competitionId: 'fb:lg:1',
  competitionName: 'First League',
  seasonId: 's1',
  stageName: 'Regular Season',
  round: 'Round 8',
  startTime: '2026-10-17T15:00:00.000Z',
  bestOf: 3,
  firstTo: 2,
  resultOnly: false,
  status: { phase: 'finished', clock: "90+3'", periodLabel: 'FT', detail: 'After extra time' },
  home: side,
  away: { id: 'fb:tm:2', name: 'Southport', countryCode: 'GB' },
  score: { home: 2, away: 0 },
  winnerSide: 'home',
  segments: [
    {
      index: 0,
      label: '1H',
      home: 1,
      away: 0,
      winnerSide: 'home',
      status: 'finished',
      stats,
      lengthSec: 2700,
    },
    { index: 1, label: '2H', name: 'Second half', status: 'finished', text: { home: '1' } },
  ],
  incidents: [
    { id: 'i1', type: 'goal', minute: 45, extra: 2, side: 'home', player: 'Ada Lind', playerId: 'fb:pl:9' },
    {
      id: 'i2',
      type: 'yellow',
      minute: 50,
      side: 'away',
      subtype: 'secondYellow',
      period: 2,
      clock: '50:01',
    },
  ],
  streams: [{ url: 'https://example.com/a', language: 'en', official: true, main: false, kind: 'main' }],
  lineups: { home: eleven },
  stats: { ...stats, asOf: '2026-10-17T17:00:00.000Z', clockSeconds: 5400 },
  broadcasts: [{ name: 'Channel 5', country: 'GB', url: 'https://example.com/b' }],
  beganAt: '2026-10-17T15:02:00.000Z',
  clips: [{ url: 'https://example.com/c', title: 'Goal' }],
  source: 'feed',
  timeStatus: 'finished',
  stakes: ['derby', 'final'],
  sidesDecidedAt: '2026-10-01T00:00:00.000Z',
  sourceUpdatedAt: '2026-10-17T17:01:00.000Z',
  previousMatchId: 'fb:m:0',
  estimate: {
    startTime: '2026-10-17T15:05:00.000Z',
    confidence: 'high',
    basis: 'predecessor',
    at: '2026-10-17T14:00:00.000Z',
    predecessorId: 'fb:m:0',
  },
  format: 't20',
  playDates: ['2026-10-17'],
  serving: 'away',
  results: [{ position: 1, driver: side, team: 'Northgate', laps: 50, pitStops: 2, retired: false }],
  lineScore: { home: { hits: 8, errors: 0 }, away: { hits: 4, errors: 1 } },
}

/**
 * Gives undefined, and doesn't throw, when the match can't be read; the cases that need the reason
 * call decodeOrThrow instead.
 */
const read = (changes: object) => Event.decode({ ...rich, ...changes })

describe('a match', () => {
  it('is read whole and written back with sorted keys', () => {
    // An unlisted member and a null optional one are both expected to vanish, so what is written
    // equals the rich match and not what was served.
    const served = { ...rich, unlisted: 1, home: { ...side, countryCode: null } }
    const text = JSONCoding.encode(JSONCoding.decode(JSON.stringify(served), Event.codec), Event.codec)
    expect(text).toBe(writeSorted(rich))
    // Shows that nested objects are sorted too: countryCode comes before id inside away, though
    // the literal has it last.
    expect(text.slice(0, 40)).toBe('{"away":{"countryCode":"GB","id":"fb:tm:')
  })

  // Each of these breaks a required member, or gives an optional strict one a value of the wrong
  // kind, and so loses the match. A null counts as missing for a required member. Where bestOf and
  // score are both wrong, the message expected is that of bestOf, which is declared first.
  it.each([
    [{ status: { clock: '1' } }, 'Missing key: phase'],
    [{ incidents: null }, 'Missing key: incidents'],
    [{ sport: 'curling' }, 'Unknown case: curling'],
    [{ bestOf: 2.5, score: null }, 'Expected an integer, found number 2.5'],
    [{ segments: [{ index: 0, label: '', status: 'live', winnerSide: 'draw' }] }, 'Unknown case: draw'],
    [{ streams: [{ url: 'https://example.com', main: true }] }, 'Missing key: official'],
    [{ lineups: { away: { starting: [], bench: [{ id: 'fb:pl:1' }] } } }, 'Missing key: name'],
    [{ home: { ...side, artwork: { badge: 5 } } }, 'Expected a string, found number 5'],
  ])('with %j is not read', (changes, message) => {
    expect(() => Event.decodeOrThrow({ ...rich, ...changes })).toThrow(message)
  })

  // How much is lost depends on the codec: a clip without a title takes the whole list with it, an
  // unknown stake or unreadable incident only its own row, and a broadcaster keeps its row with an
  // empty name. The winner "draw" loses nothing: it is valid for a match, though a segment refuses
  // it above.
  it.each([
    [{ estimate: { ...rich.estimate, basis: undefined } }, 'estimate', undefined],
    [{ clips: [{ url: 'https://example.com' }] }, 'clips', undefined],
    [{ playDates: ['2026-10-17', 5] }, 'playDates', undefined],
    [{ broadcasts: {} }, 'broadcasts', undefined],
    [{ broadcasts: ['x', { name: 5, url: 'u' }] }, 'broadcasts', [{ name: '' }, { name: '', url: 'u' }]],
    [{ stakes: ['final', 'friendly', 'opener'] }, 'stakes', ['final', 'opener']],
    [{ incidents: [{ id: 'x' }] }, 'incidents', []],
    [{ stats: 'none' }, 'stats', { stats: [], source: '' }],
    [
      { stats: { stats: [5, { key: 5 }, { key: 'a', home: 'x' }] } },
      'stats',
      { stats: [{ key: 'a' }], source: '' },
    ],
    [{ winnerSide: 'draw' }, 'winnerSide', 'draw'],
  ] as const)('with %j loses only that', (changes, member, value) => {
    const expected = { ...read({}), [member]: value }
    // The strict comparison tells an absent member from one set to undefined, so a lost member has
    // to be deleted here.
    if (value === undefined) delete expected[member]
    expect(read(changes)).toStrictEqual(expected)
  })

  it('of an unknown sport costs a list only itself', () => {
    // The bad row comes first to show that reading goes on after it.
    const rows = KnownSportRows.codec(Event.codec, 'Event').decode([{ ...rich, sport: 'curling' }, rich])
    expect(rows.map((row) => row.sport)).toEqual(['football'])
  })

  it('answers what its readers ask', () => {
    expect(Event.hasConfirmedStartTime(read({ status: { phase: 'scheduled', detail: 'Time TBD' } })!)).toBe(
      false,
    )
    // An array isn't a statistics object, so it reads as empty statistics, and those count as
    // none.
    expect(Event.liveStats(read({ stats: [] })!)).toBeUndefined()
    // The most important tag sorts to the front, whatever order the tags came in.
    expect((['semiFinal', 'final', 'opener'] as StakesTag[]).sort(StakesTag.compare)[0]).toBe('final')
  })
})
