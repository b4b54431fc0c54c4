/*
 * Checks how typed text is trimmed and cut, and from what length each kind of search is made.
 */
import { describe, expect, it } from 'vitest'
import { SearchQuery } from './SearchQuery'

describe('a search', () => {
  it('is trimmed and cut to 50 code points, never ending in a space', () => {
    // Trimming leaves 49 emoji, a space and "x", 51 code points. The cut at 50 ends in the space,
    // which the second trim removes.
    expect(SearchQuery.normalized(`\ufeff\u00a0 ${'🏏'.repeat(49)} x\n`)).toBe('🏏'.repeat(49))
    expect(SearchQuery.taskKey(' ars ', 'football')).toBe('football|teams|ars')
    expect(SearchQuery.taskKey('a'.repeat(51), 'football')).toBe(
      SearchQuery.taskKey('a'.repeat(50), 'football'),
    )
  })

  // The accented row has four code points but two characters, and characters decide.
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
