/*
 * Checks the small helpers behind the browse and search lists: competition captions, initials,
 * arrow-key movement and the choice of what Browse displays. All are called as plain functions
 * with nothing drawn, and only the captions with a type need a renderer, taken from the one
 * registry shared here.
 */
import { describe, expect, it } from 'vitest'
import { RendererRegistry } from '../../renderers/RendererRegistry'
import { BrowseDisplay } from './BrowseDisplay'
import { FollowableCompetitionRow, SearchResultsList } from './competitionWords'
import { initials } from './initials'
import { SearchKeys } from './SearchKeys'

const registry = new RendererRegistry()

describe('a competition in a list', () => {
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
    // A country made of nothing but white space, here a plain and a no-break space, counts as no
    // country, like a missing one. A real name loses the white space around it.
    const countries = [' Wales\t', ' \u00a0', undefined]
    const captions = countries.map((country) =>
      SearchResultsList.competitionCaption(country === undefined ? {} : { country }),
    )
    expect(captions).toEqual(['Wales', undefined, undefined])
  })
})

it('initials are those of the first and the last name, in whole characters', () => {
  // The last case starts its words with a letter outside the basic plane and a two-part flag,
  // which taking single code units would cut apart.
  const names = ['Bukayo Saka', ' virgil  van dijk ', 'Rodri', 'x', '', '𝒜da 🇧🇷ito']
  expect(names.map(initials)).toEqual(['BS', 'VD', 'RO', 'X', '?', '𝒜🇧🇷'])
})

it('the arrow keys go round the rows', () => {
  // Each row holds the selected index, the step and the number of rows. With nothing selected, a
  // step back starts at the last row, so 3 rows give 2. An index left over from a longer list
  // gives undefined once there are no rows.
  const moves = [
    [undefined, 1, 3],
    [undefined, -1, 3],
    [2, 1, 3],
    [0, -1, 3],
    [0, 1, 1],
    [1, 1, 0],
  ] as const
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

/**
 * The state before anything has arrived, which by itself gives "loading". Each case overrides just
 * the fields that decide it.
 */
const nothing = {
  remoteText: undefined,
  scope: 'teams',
  hasNicknameHits: false,
  catalogError: undefined,
  layout: undefined,
} as const

// Some cases set two fields to pin down which one wins: nickname hits keep the catalogue in place
// despite an error, and an empty layout reads as no match, not as the error.
it.each([
  ['playersHint', { scope: 'players' }],
  ['playerResults', { scope: 'players', remoteText: 'saka' }],
  ['serverResults', { remoteText: 'ars', hasNicknameHits: true }],
  ['catalog', { hasNicknameHits: true, catalogError: 'Server error 500' }],
  ['error', { catalogError: 'Server error 500' }],
  ['loading', {}],
  ['noMatch', { layout: { isEmpty: true }, catalogError: 'Server error 500' }],
  ['catalog', { layout: { isEmpty: false } }],
] as const)('Browse shows "%s" for %o', (display, found) => {
  expect(BrowseDisplay.of({ ...nothing, ...found })).toBe(display)
})
