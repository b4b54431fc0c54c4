/*
 * Checks the small words and choices around a match: the age of its data, the vendors credited,
 * badge codes, initials and the result for a follower. The helpers get what they need as
 * arguments, even the present time for the banner, so the tests share nothing but fixtures and can
 * run in any order.
 */
import { expect, test } from 'vitest'
import { kickOff, match, side } from '../../../testing/match'
import { StaleText } from '../../health/StaleText'
import { BadgeCode } from '../../renderers/BadgeCode'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { Attribution } from './Attribution'
import { DataVendor } from './DataVendor'
import { Initials } from './Initials'
import { ResultForYou } from './ResultForYou'

// With no flag the banner waits until the data is more than 600 s old: 601 s rounds down to 10
// min. Stale data is announced at once but needs a time, while being offline is said even without
// one. A time ahead of the clock counts as just now.
test.each<[number | undefined, { stale?: true; offline?: true }, string | undefined]>([
  [600, {}, undefined],
  [601, {}, 'Updated 10 min ago'],
  [3, { stale: true }, 'Updated just now'],
  [-60, { stale: true }, 'Updated just now'],
  [7200, { offline: true }, 'Offline, updated 2 h ago'],
  [undefined, { offline: true }, 'Offline'],
  [undefined, { stale: true }, undefined],
])('data %s s old, %o', (age, { stale = false, offline = false }, banner) => {
  // Ages are in seconds, times in milliseconds.
  const updatedAt = age === undefined ? undefined : kickOff - age * 1000
  expect(StaleText.make(updatedAt, stale, offline, kickOff)).toBe(banner)
})

test('an age in words', () => {
  // The ages stand on both sides of each change of unit. Parts are cut off, so 119 s is 1 min, and
  // hours run up to 47 before days take over at 2.
  const ages = [59, 119, 3599, 3600, 48 * 3600 - 1, 48 * 3600]
  const words = ['just now', '1 min ago', '59 min ago', '1 h ago', '47 h ago', '2 days ago']
  expect(ages.map(StaleText.ago)).toEqual(words)
})

test('data is credited to the vendors behind it, in one order', () => {
  // Repeats and unknown ids fall out, and the order is fixed, whatever the order of the list.
  expect(Attribution.text(['pandascore', 'unknown', 'highlightly', 'pandascore'])).toBe(
    'Source: Highlightly, PandaScore',
  )
  expect(Attribution.text(['opendota', 'pandascore'])).toBe('Source: PandaScore, OpenDota')
  // OpenDota is named beside PandaScore but gives no credit line by itself.
  expect(Attribution.text(['opendota'])).toBeUndefined()
  // The number decides football's vendor: 2 gives Highlightly, 1 and 3 API-Football.
  expect(Attribution.sources(['esports', 'football'], 2)).toEqual(['highlightly', 'pandascore'])
  expect(Attribution.sources(['esports', 'football', 'esports'], 1)).toEqual(['api-football', 'pandascore'])
  expect(DataVendor.of('football', 3)).toBe('apiFootball')
  expect([DataVendor.word('rugby'), DataVendor.word('ice-hockey')]).toEqual(['rugby union', 'ice hockey'])
})

test('a badge holds a short code, and a tennis player in full', () => {
  const registry = new RendererRegistry()
  const code = (sport: 'football' | 'esports' | 'tennis', name: string, shortName?: string) =>
    BadgeCode.make(side('id', name, shortName), registry.renderer(sport))
  expect(code('football', 'Arsenal')).toBe('ARS')
  expect(code('esports', 'Natus Vincere', 'NAVI')).toBe('NAVI')
  expect(code('esports', 'Team Liquid')).toBe('TLI')
  // A tennis short name isn't cut down to a few letters.
  expect(code('tennis', 'Ana Northgate', 'Northgate')).toBe('NORTHGATE')
  expect(BadgeCode.make(undefined, registry.football)).toBe('TBA')
})

test('initials', () => {
  const names = ['Team Liquid Academy', 'Arsenal', 'X', 'Saint-Étienne', ' - ']
  // Two words give a letter each and a third is ignored, a single word gives its first two
  // letters, and a hyphen parts words. With no letter left there is a question mark.
  expect(names.map(Initials.make)).toEqual(['TL', 'AR', 'X', 'SÉ', '?'])
})

test('a result belongs to exactly one side, and never follows from the score', () => {
  // The score is level though home has won, as after a shoot-out, so a result read from the goals
  // would fail here.
  const event = match('football', 'finished', { winnerSide: 'home', score: { home: 2, away: 2 } })
  const result = (followed: string[], overrides = {}) =>
    ResultForYou.make({ ...event, ...overrides }, new Set(followed))
  expect([result(['fb:tm:1']), result(['fb:tm:2'])]).toEqual(['win', 'loss'])
  expect(result(['fb:tm:2'], { winnerSide: 'away' })).toBe('win')
  expect(result(['fb:tm:2'], { winnerSide: 'draw' })).toBe('draw')
  // Following both sides would make it a win and a loss at once, so there is no result.
  expect(result(['fb:tm:1', 'fb:tm:2'])).toBeUndefined()
  expect(result([])).toBeUndefined()
  expect(result(['fb:tm:1'], { winnerSide: undefined, score: { home: 0, away: 1 } })).toBeUndefined()
  expect(result(['fb:tm:1'], { status: { phase: 'live' } })).toBeUndefined()
})
