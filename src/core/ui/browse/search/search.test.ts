/*
 * Follows a search from the typed text to the answers that a page holds. `world` joins a real
 * `AppState` to a service made of plain functions, whose reply each test can override or replace
 * by a throw. The nickname table and the served rows overlap on purpose, so the names in a result
 * tell which source a row came from. Both are shared by the tests, while the state and the list of
 * requests are new in each world.
 */
import { describe, expect, it } from 'vitest'
import { CancellationError } from '../../../desktop/timers'
import type { CompetitionSummary } from '../../../model/CompetitionSummary'
import type { Participant } from '../../../model/Participant'
import type { SearchResult } from '../../../model/SearchResult'
import type { Sport } from '../../../model/Sport'
import { APIError } from '../../../networking/APIError'
import type { Envelope } from '../../../networking/Envelope'
import type { AliasRow } from '../../../nicknames/AliasRow'
import { SearchQuery } from '../../../nicknames/SearchQuery'
import type { SearchScope } from '../../../nicknames/SearchScope'
import { RendererRegistry } from '../../../renderers/RendererRegistry'
import { AppState } from '../../../snapshot/AppState'
import { BrowseSearch, HeldSearches } from './BrowseSearch'

const team = (id: string, name: string, sport: Sport = 'football'): Participant => ({ id, name, sport })
const league = (id: string, name: string) => ({ id, name, sport: 'football' }) as CompetitionSummary
const nickname = (id: string, name: string, alias: string, sport: Sport = 'football'): AliasRow => ({
  id,
  name,
  sport,
  aliases: [alias],
})

/**
 * Each alias starts with "Reds", so one text hits them all and only the rules of the merge tell
 * the rows apart. "Gone League" is the one that the catalogue below lacks.
 */
const aliases = {
  version: '1',
  rows: [
    nickname('fb:lg:1', 'First League', 'Reds Cup'),
    nickname('fb:lg:9', 'Gone League', 'Reds Trophy'),
    nickname('fb:tm:1', 'Northgate (nickname row)', 'Reds'),
    nickname('fb:tm:2', 'Southport', 'Reds of the South'),
    nickname('es:tm:1', 'Red Foxes', 'Reds', 'esports'),
  ],
}
/**
 * fb:tm:1 is here under another name than in the nickname table, and the basketball team must not
 * show in a football search.
 */
const served: SearchResult = {
  teams: [
    team('fb:tm:3', 'Redsford'),
    team('fb:tm:1', 'Northgate'),
    team('nb:tm:1', 'Redsville', 'basketball'),
  ],
  competitions: [league('fb:lg:2', 'Redshire League')],
  players: [],
}

/** A service that notes what it is asked, and a person who searches it. */
function world(answer: () => Partial<Envelope<SearchResult>>) {
  const asked: string[] = []
  const ask = (kind: string) => async (query: string, sport?: Sport) => {
    // Noted before the reply is made, so a request that fails is counted too.
    asked.push(`${kind} ${query} ${sport}`)
    const whole = { data: served, updatedAt: 7, stale: false, sources: ['a'], artwork: ['teams'] }
    return { ...whole, ...answer() }
  }
  const client = { search: ask('teams'), searchPlayers: ask('players') }
  const state = new AppState()
  state.catalog = { football: [league('fb:lg:1', 'First League')] }
  // Football nicknames count only under a matching generation; another test sets 1 and gets none.
  state.footballGeneration = 2
  const search = (text: string, sport: Sport = 'football', scope: SearchScope = 'teams') =>
    BrowseSearch.answer(text, sport, scope, { client, state, aliases })
  return { asked, state, search }
}
const names = ({ teams, competitions }: SearchResult) => [...teams, ...competitions].map(({ name }) => name)

describe('a search with nicknames', () => {
  it('puts them first, each as the service has it, and leaves out leagues that the catalogue lacks', async () => {
    const { asked, state, search } = world(() => ({ notice: { message: 'Hello' } }))
    const answer = await search(' reds ')
    expect(asked).toEqual(['teams reds football'])
    // fb:tm:1 and fb:tm:2 lead by nickname, the first in the service's wording, and Redsford
    // follows. First League comes from the catalogue, ahead of the served Redshire League.
    expect(names(answer.result)).toEqual([
      'Northgate',
      'Southport',
      'Redsford',
      'First League',
      'Redshire League',
    ])
    expect(answer).toMatchObject({
      key: 'football|teams|reds',
      fromServer: true,
      sources: ['a'],
      updatedAt: 7,
    })
    // Loading also hands the artwork kinds and the notice of the envelope to the state.
    expect([state.artworkKinds, state.notice?.message]).toEqual([['teams'], 'Hello'])
  })

  it('answers a short text at once, without the service', async () => {
    const { asked, search } = world(() => ({}))
    const answer = await search('re')
    expect(names(answer.result)).toEqual(['Northgate (nickname row)', 'Southport', 'First League'])
    // Two letters are too few to ask about football, so the key ends without a query.
    expect(answer).toMatchObject({ key: 'football|teams|', fromServer: false, sources: [], isStale: false })
    // Nicknames are looked up for teams only, so a short text in the players scope finds nothing
    // at all.
    expect(names((await search('re', 'esports', 'players')).result)).toEqual([])
    expect(asked).toEqual([])
    // For esports teams two letters are enough to ask.
    await search('re', 'esports')
    expect(asked).toEqual(['teams re esports'])
  })

  it('doesn’t know football nicknames while the service numbers teams another way', async () => {
    const { state, search } = world(() => ({}))
    state.footballGeneration = 1
    expect(names((await search('re')).result)).toEqual([])
  })

  it('still shows them when the service fails, and says why', async () => {
    const { search } = world(() => {
      throw APIError.http(503, 'down', 'Try later')
    })
    const answer = await search('reds')
    // The failure leaves no value, so the nicknames are merged with an empty result.
    expect(answer).toMatchObject({ error: 'Server error 503: Try later', fromServer: false })
    expect(names(answer.result)).toContain('Southport')
  })

  it('reports no failure for a search that was given up', async () => {
    const { search } = world(() => {
      throw new CancellationError()
    })
    // The property must be absent altogether, not merely undefined.
    expect(await search('reds')).not.toHaveProperty('error')
  })
})

describe('the answers that a page holds', () => {
  it('stay through a failure, until another one of the same sport and scope comes', async () => {
    // Read at each request, so one world can go down and come back.
    let isDown = false
    const { search } = world(() => {
      if (isDown) throw APIError.transport('down')
      return {}
    })
    const good = await search('reds')
    let held = HeldSearches.taking(HeldSearches.none, good)
    expect(HeldSearches.shown(held, good.key)).toEqual({ answer: good, error: undefined, settled: true })

    isDown = true
    const failed = await search('reds u')
    held = HeldSearches.taking(held, failed)
    const error = 'Network error: down'
    // Answers are filed by sport and scope, here "football|teams", but failures by the whole key.
    // So the rows of "reds" stay on screen beside the error of "reds u", and their differing key
    // keeps the search unsettled.
    expect(HeldSearches.shown(held, failed.key)).toEqual({ answer: good, error, settled: false })
    // Going back to the earlier text is settled, as the failure belongs to the other key.
    expect(HeldSearches.shown(held, good.key).settled).toBe(true)
    expect(HeldSearches.shown(held, 'tennis|teams|reds').answer).toBeUndefined()

    isDown = false
    const again = await search('reds u')
    held = HeldSearches.taking(held, again)
    // A good answer takes the place of the old one and clears the failure under its own key.
    expect(HeldSearches.shown(held, again.key)).toEqual({ answer: again, error: undefined, settled: true })
  })
})

it('captions a team by its sport and, in football, its country', () => {
  const registry = new RendererRegistry()
  const subtitle = (row: Participant) => SearchQuery.subtitle(row, registry)
  expect(subtitle({ ...team('fb:tm:1', 'Northgate'), country: 'England' })).toBe('Football, England')
  // Outside football the country is left out, and the title is worded for reading.
  expect(subtitle({ ...team('es:tm:1', 'Foxes', 'esports'), title: 'dota-2', country: 'PL' })).toBe('Dota 2')
})
