import { lookUp } from '../../../base/lookUp'
import type { SearchResult } from '../../../model/SearchResult'
import type { Sport } from '../../../model/Sport'
import type { FetchAPIClient } from '../../../networking/FetchAPIClient'
import type { AliasTable } from '../../../nicknames/AliasRow'
import { SearchQuery } from '../../../nicknames/SearchQuery'
import type { SearchScope } from '../../../nicknames/SearchScope'
import type { AppState } from '../../../snapshot/AppState'
import { RemotePage } from '../../remote/RemotePage'
import { SearchMerge } from './SearchMerge'

export interface BrowseSearchAnswer extends Omit<RemotePage<never>, 'value'> {
  /** Of the search that it answers. */
  key: string
  result: SearchResult
  /** Whether the service had a part in it. */
  fromServer: boolean
}

interface SearchSources {
  client: Pick<FetchAPIClient, 'search' | 'searchPlayers'>
  state: Pick<AppState, 'catalog' | 'footballGeneration' | 'applyArtwork' | 'applyNotice'>
  aliases: AliasTable
}

/** Browse's search: the answer, and what the page holds of the answers so far. */
export const BrowseSearch = {
  /** Never fails: a failure of the service is part of the answer. */
  async answer(
    text: string,
    sport: Sport,
    scope: SearchScope,
    { client, state, aliases }: SearchSources,
  ): Promise<BrowseSearchAnswer> {
    const key = SearchQuery.taskKey(text, sport, scope)
    const query = SearchQuery.remote(text, sport, scope)
    const { value, ...page }: RemotePage<SearchResult> =
      query === undefined
        ? { sources: [], isStale: false }
        : await RemotePage.load(state, () =>
            scope === 'teams' ? client.search(query, sport) : client.searchPlayers(query, sport),
          )

    const found = value ?? SearchMerge.noResults
    const nicknames =
      scope === 'teams' ? SearchMerge.local(text, aliases, sport, state.footballGeneration) : []
    const result = SearchMerge.merge(nicknames, found, sport, state.catalog[sport] ?? [])
    return { ...page, key, result, fromServer: value !== undefined }
  },
}

/** The answers a page holds: the last good one of every sport and scope, and which searches failed. */
export interface HeldSearches {
  readonly answers: Readonly<Record<string, BrowseSearchAnswer>>
  /** By the key of the search. */
  readonly failures: Readonly<Record<string, string>>
}

export const HeldSearches = {
  none: { answers: {}, failures: {} } as HeldSearches,

  /** A failed search leaves the rows of the last good one on screen. */
  taking({ answers, failures }: HeldSearches, answer: BrowseSearchAnswer): HeldSearches {
    const { key, error } = answer
    if (error !== undefined) return HeldSearches.failing({ answers, failures }, key, error)
    const { [key]: _, ...others } = failures
    return { answers: { ...answers, [listOf(key)]: answer }, failures: others }
  },

  failing: ({ answers, failures }: HeldSearches, key: string, message: string): HeldSearches => ({
    answers,
    failures: { ...failures, [key]: message },
  }),

  /** What to show for a search; until it is settled the answer may be that of an earlier query. */
  shown({ answers, failures }: HeldSearches, key: string) {
    const answer = lookUp(answers, listOf(key))
    const error = lookUp(failures, key)
    return { answer, error, settled: answer?.key === key && error === undefined }
  },
}

/** "football|teams" of "football|teams|arsenal" */
function listOf(key: string): string {
  return key.split('|', 2).join('|')
}
