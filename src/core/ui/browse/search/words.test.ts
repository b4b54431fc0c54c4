/*
 * Checks the words of a competition row, on screen and for a screen reader, and the keys that move
 * through search results. The type names come from the real renderers, so a change of their
 * wording shows up here.
 */
import { describe, expect, it } from 'vitest'
import { RendererRegistry } from '../../../renderers/RendererRegistry'
import { FollowableCompetitionRow, SearchResultsList } from './competitionWords'
import { SearchKeys } from './SearchKeys'

const registry = new RendererRegistry()

describe('a competition in a list', () => {
  // An empty caption leaves the type alone, and "More Valorant" already holds its type, so nothing
  // is put before it.
  it.each([
    ['football', undefined, '', 'Football', 'FA Cup, Football'],
    ['football', undefined, 'England', 'Football, England', 'FA Cup, Football, England'],
    ['esports', 'valorant', 'More Valorant', 'More Valorant', 'FA Cup, More Valorant'],
  ] as const)('of %s %s under "%s" names its type once', (sport, title, caption, line, spoken) => {
    const competition = { name: 'FA Cup', ...(title && { title }) }
    const renderer = registry.renderer(sport)
    expect(FollowableCompetitionRow.typedCaption(caption, competition, renderer)).toBe(line)
    expect(FollowableCompetitionRow.typedLabel(competition, caption, renderer)).toBe(spoken)
  })

  it('is told from its namesakes by its country', () => {
    const countries = [' Wales\t', ' \u00a0', undefined]
    const captions = countries.map((country) =>
      SearchResultsList.competitionCaption(country === undefined ? {} : { country }),
    )
    // A country of nothing but spaces, the no-break space included, counts as none.
    expect(captions).toEqual(['Wales', undefined, undefined])
  })
})

it('the arrow keys go round the rows', () => {
  const moves = [
    [undefined, 1, 3],
    [undefined, -1, 3],
    [2, 1, 3],
    [0, -1, 3],
    [0, 1, 1],
    [1, 1, 0],
  ] as const
  // From row 2 of 3 a step down gives 3 % 3 = 0. From row 0 a step up gives -1, and adding the
  // count before the second remainder makes it 2. Without rows there is nothing to select,
  // whatever was selected before.
  expect(moves.map(([selected, step, count]) => SearchKeys.move(selected, step, count))).toEqual([
    0,
    2,
    0,
    2,
    0,
    undefined,
  ])
  expect([true, false].map(SearchKeys.escape)).toEqual(['clear', 'close'])
})
