/*
 * Checks which mark and name a match gets, and how the length of a series is worded.
 */
import { describe, expect, it } from 'vitest'
import { SeriesFormat } from './SeriesFormat'
import { SportMark } from './SportMark'

describe('the mark of a match', () => {
  // With title artwork allowed, a tag can only come from a title that has no drawing.
  const artwork = new Set(['titles'] as const)

  // "ea-sports-fc" goes through an alias. "constructor" must not find a member inherited by a
  // plain object, and "cs-go" must be ignored outside esports, even with a served name.
  it.each([
    ['esports', 'ea-sports-fc', { kind: 'asset', value: 'title-fifa' }, 'EA Sports FC'],
    ['esports', 'r6-siege', { kind: 'tag', value: 'R6' }, 'Rainbow Six Siege'],
    ['esports', 'new-game', { kind: 'symbol', value: 'gamecontroller' }, 'New Game'],
    ['esports', 'constructor', { kind: 'symbol', value: 'gamecontroller' }, 'Esports'],
    ['esports', undefined, { kind: 'symbol', value: 'gamecontroller' }, 'Esports'],
    ['football', 'cs-go', { kind: 'symbol', value: 'soccerball' }, 'Football'],
    ['tennis', undefined, { kind: 'symbol', value: 'tennisball' }, 'Tennis'],
  ] as const)('in %s, %s, and its name', (sport, slug, mark, name) => {
    expect(SportMark.resolve(sport, slug, artwork)).toEqual(mark)
    expect(SportMark.typeName(sport, slug, { 'new-game': 'New Game', 'cs-go': 'Other' })).toBe(name)
  })

  // "valorant" has a drawing, so the empty set alone brings about the tag.
  it('is a tag while artwork is off', () => {
    expect(SportMark.resolve('esports', 'valorant', new Set())).toEqual({ kind: 'tag', value: 'VAL' })
    expect(SportMark.assetFile('title-cs-go')).toBe('titles/cs-go.svg')
  })
})

// `bestOf` goes before `firstTo`, and `resultOnly` silences both.
it.each([
  [{ bestOf: 3, firstTo: 2 }, 'best of 3', 'Bo3'],
  [{ firstTo: 3 }, 'first to 3', 'first to 3'],
  [{ bestOf: 3, resultOnly: true }, undefined, undefined],
  [{}, undefined, undefined],
])('a series of %j reads %s', (series, long, short) => {
  expect([SeriesFormat.long(series), SeriesFormat.short(series)]).toEqual([long, short])
})
