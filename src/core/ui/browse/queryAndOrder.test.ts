/*
 * Checks how a search text is cleaned and when it is long enough to ask, then how favourites order
 * the sports and are put into words. These are plain calls without a service or stored settings;
 * `served` stands for the sports on offer.
 */
import { describe, expect, it } from 'vitest'
import type { Sport } from '../../model/Sport'
import { SearchQuery } from '../../nicknames/SearchQuery'
import { SportStyle } from '../../renderers/SportStyle'
import { SportOrder } from '../../shell/SportOrder'
import { FavouriteSports } from './FavouriteSports'

describe('a search', () => {
  it('is trimmed and cut to 50 code points, never ending in a space', () => {
    // Forty-nine bats, a space and the x make 51 code points. The cut to 50 leaves the space at
    // the end, so it has to be trimmed once more. A bat is two UTF-16 units, so a cut by string
    // length would come far too early.
    expect(SearchQuery.normalized(`\ufeff\u00a0 ${'🏏'.repeat(49)} x\n`)).toBe('🏏'.repeat(49))
    expect(SearchQuery.taskKey(' ars ', 'football')).toBe('football|teams|ars')
    expect(SearchQuery.taskKey('a'.repeat(51), 'football')).toBe(
      SearchQuery.taskKey('a'.repeat(50), 'football'),
    )
  })

  // The last three columns are the query for teams, for players and for the nickname table. The
  // accented pair is four code points but two letters to the eye, and it fares just as "ab" does.
  it.each([
    ['ab', 'football', undefined, undefined, 'ab'],
    ['ab', 'esports', 'ab', undefined, 'ab'],
    ['e\u0301e\u0301', 'esports', 'e\u0301e\u0301', undefined, 'e\u0301e\u0301'],
    ['a', 'esports', undefined, undefined, undefined],
    ['abc', 'tennis', 'abc', 'abc', 'abc'],
  ] as const)('of %j in %s asks only when long enough', (text, sport, teams, players, local) => {
    expect(SearchQuery.remote(text, sport)).toBe(teams)
    expect(SearchQuery.remote(text, sport, 'players')).toBe(players)
    expect(SearchQuery.local(text)).toBe(local)
  })
})

describe('sports in the order a person likes them', () => {
  const served: Sport[] = ['football', 'esports', 'cricket']

  it('starts with the served favourites', () => {
    // Tennis isn't served and drops out, the second cricket is ignored, and the rest follow in
    // served order.
    expect(SportOrder.ordered(served, ['cricket', 'tennis', 'cricket'])).toEqual([
      'cricket',
      'football',
      'esports',
    ])
    expect(SportOrder.firstSport([], ['cricket'])).toBe('football')
  })

  it('leaves Browse on a picked sport while it is served', () => {
    expect(SportOrder.browseSport('esports', true, served, ['cricket'])).toBe('esports')
    expect(SportOrder.browseSport('esports', false, served, ['cricket'])).toBe('cricket')
    // Even a picked sport gives way when it isn't served.
    expect(SportOrder.browseSport('tennis', true, served, [])).toBe('football')
  })

  it('words the picks', () => {
    const summary = (...list: Sport[]) => FavouriteSports.summary(list, (sport) => SportStyle.of(sport).name)
    expect(summary()).toBe('Pick as many as you like, or none')
    expect(summary('football')).toBe('Football first')
    expect(summary('football', 'esports')).toBe('Football first, then Esports')
    expect(summary('football', 'esports', 'cricket', 'tennis')).toBe(
      'Football first, then Esports, Cricket and Tennis',
    )
    const picked = FavouriteSports.toggled('esports', served)
    expect(picked).toEqual(['football', 'cricket'])
    // With esports taken out, cricket moves up from third to second. Ranks are words up to ten and
    // figures from 11.
    const spoken = [FavouriteSports.rank('cricket', picked), undefined, 10, 11]
    expect(spoken.map(FavouriteSports.accessibilityValue)).toEqual([
      'picked second',
      'not picked',
      'picked tenth',
      'picked 11th',
    ])
  })
})
