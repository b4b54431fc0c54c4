/*
 * Tests what the follow step offers, first for a typed query and then before anything is typed.
 * The search cases pass in the service's answer by hand, under a key made of sport and query, so
 * no request is made. The popular groups are read from an AppState whose catalogue, error and
 * football generation are changed between checks.
 */
import { describe, expect, it } from 'vitest'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { Sport } from '../../model/Sport'
import type { AliasRow } from '../../nicknames/AliasRow'
import { AppState } from '../../snapshot/AppState'
import { type FollowAnswer, FollowSearch } from './FollowSearch'
import { PopularFollows } from './PopularFollows'

const league = (id: string, name: string, sport: Sport): CompetitionSummary => ({
  id,
  name,
  sport,
  type: 'league',
  capabilities: {
    live: true,
    events: true,
    standings: true,
    bracket: false,
    lineups: false,
    clips: false,
  },
})
const navi: AliasRow = { id: 'es:tm:1', name: 'Natus Vincere', sport: 'esports', aliases: ['navi'] }
/**
 * Both rows begin with "nav" but differ in sport, so the sport searched in decides which one
 * appears.
 */
const navarre: AliasRow = { id: 'cr:tm:1', name: 'Navarre', sport: 'cricket', aliases: ['navarre'] }
const aliases = { version: '1', rows: [navi, navarre] }

describe('a search', () => {
  // Flattens a result into one list: whether the service is asked, then team names, competition
  // names and notes. Absent notes are filtered out.
  const shown = (query: string, sport: Sport, answer?: FollowAnswer) => {
    const results = FollowSearch.results({ query, sport, aliases, state: new AppState(), answer })
    const rows = [...results.teams, ...results.competitions].map(({ name }) => name)
    return [results.isAsked ? 'asked' : 'popular', ...rows, results.note, results.staleNote].filter(Boolean)
  }
  const found = {
    teams: [{ id: 'cr:tm:2', name: 'Navan', sport: 'cricket' as const }],
    competitions: [league('cr:lg:1', 'Navy Cup', 'cricket')],
    stale: true,
  }
  const nothing = { teams: [], competitions: [], stale: false }
  const staleNote = 'Some team results are unavailable right now'

  it('shows nicknames at once and the service’s rows after them, and says why there are none', () => {
    // Two letters are enough to ask in esports, while cricket asks from three, though its
    // nicknames already show at two. An answer counts when its key fits the query, so "nav " still
    // takes the one for "nav" and "xyz" goes on searching. An answer without found stands for a
    // failed request, which gets a note only where no row is left to show.
    expect([
      shown('n', 'cricket'),
      shown('na', 'cricket'),
      shown('na', 'esports'),
      shown('nav', 'cricket'),
      shown('nav', 'cricket', { key: 'cricket|teams|nav', found }),
      shown('nav ', 'cricket', { key: 'cricket|teams|nav' }),
      shown('xyz', 'cricket', { key: 'cricket|teams|nav', found }),
      shown('xyz', 'cricket', { key: 'cricket|teams|xyz' }),
      shown('xyz', 'cricket', { key: 'cricket|teams|xyz', found: nothing }),
    ]).toEqual([
      ['popular'],
      ['popular', 'Navarre'],
      ['asked', 'Natus Vincere'],
      ['asked', 'Navarre'],
      ['asked', 'Navarre', 'Navan', 'Navy Cup', staleNote],
      ['asked', 'Navarre'],
      ['asked', 'Searching…'],
      ['asked', "Tallyfin can't reach the server right now. Try again in a moment."],
      ['asked', 'No results for "xyz" in cricket. Check the spelling, or choose another sport above.'],
    ])
  })

  it('finds what the catalogue lists under a game, after what the service finds', () => {
    const state = new AppState()
    const game = (id: string, name: string, title: string) => ({ ...league(id, name, 'esports'), title })
    const major = game('es:lg:1', 'Major', 'cs-go')
    const others = [game('es:lg:2', 'Masters', 'valorant'), game('es:lg:4', 'Open', 'cs-go')]
    state.catalog = { esports: [major, ...others] }
    // Major comes from the service and from the catalogue, and must appear once, in the service's
    // place. Open follows through its title "cs-go", while Masters belongs to another game.
    const found = { teams: [], competitions: [league('es:lg:3', 'CS2 Cup', 'esports'), major], stale: false }
    const answer = { key: 'esports|teams|cs2', found }
    const { competitions } = FollowSearch.results({ query: 'cs2', sport: 'esports', aliases, state, answer })
    expect(competitions.map(({ name }) => name)).toEqual(['CS2 Cup', 'Major', 'Open'])
  })

  it('is walked through by the arrow keys from end to end', () => {
    // With two rows, the selection stops at the last one going down. Going up from the first
    // clears it, and further steps up leave it cleared.
    const steps = [1, 1, 1, -1, -1, -1, -1] as const
    let selection: number | undefined
    const walk = steps.map((step) => {
      selection = FollowSearch.move(selection, step, 2)
      return selection
    })
    expect(walk).toEqual([0, 1, 1, 0, undefined, undefined, undefined])
  })
})

describe('the popular names', () => {
  const groups = (sport: Sport, state = new AppState()) =>
    PopularFollows.groups(sport, state, aliases).map((group) => `${group.kind}: ${group.header}`)

  it('wait for the competitions alone', () => {
    const state = new AppState()
    expect([groups('football').at(0), groups('football').at(-1)]).toEqual([
      'teams: Premier League',
      'note: Competitions',
    ])
    expect(PopularFollows.groups('rugby', state, aliases)).toMatchObject([{ note: 'Loading competitions…' }])
    state.catalogError = 'No answer.'
    expect(PopularFollows.groups('rugby', state, aliases)).toMatchObject([{ note: 'No answer.' }])
    // The error set above stays, but a loaded catalogue is looked at first. An empty list counts
    // as loaded too, so tennis gives no group at all where a missing entry would give a note.
    state.catalog = {
      rugby: [league('ru:lg:1', 'First Cup', 'rugby')],
      tennis: [],
      'formula-1': [league('fo:lg:1', 'Championship', 'formula-1')],
    }
    // Asks for the key itself, since the group leaves it out when a competition brings as much as
    // a team.
    const lineOf = (sport: Sport) =>
      PopularFollows.groups(sport, state, aliases).map((group) => 'line' in group)
    expect([lineOf('rugby'), lineOf('formula-1')]).toEqual([[true], [false]])
    expect([groups('rugby', state), groups('tennis', state), groups('esports', state)]).toEqual([
      ['competitions: Competitions'],
      [],
      ['chips: Popular orgs'],
    ])
  })

  it('are chips where the curated ids don’t hold', () => {
    const state = new AppState()
    // With this generation the football clubs come as search chips under the same header, in place
    // of teams with fixed ids.
    state.footballGeneration = 2
    expect(groups('football', state).at(0)).toBe('chips: Premier League')
  })

  it('know an organisation by any of its teams', () => {
    // Label and name are both folded before they are compared, so case, hyphen and accent don't
    // matter, but the whole name must agree.
    const follows = (name: string) => PopularFollows.followsOrganisation('Karmine Corp', [{ name }])
    expect([follows('KARMINE-CÓRP'), follows('Karmine')]).toEqual([true, false])
  })
})
