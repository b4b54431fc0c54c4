import type { SearchResult } from '../../model/SearchResult'
import type { Sport } from '../../model/Sport'
import type { AliasTable } from '../../nicknames/AliasRow'
import { SearchQuery } from '../../nicknames/SearchQuery'
import type { AppState } from '../../snapshot/AppState'
import { BrowseCopy } from '../browse/BrowseCopy'
import { SearchMerge } from '../browse/search/SearchMerge'
import { OnboardingCopy } from './OnboardingCopy'

/** What came of asking the service. */
export interface FollowAnswer {
  /** Of the search that it answers. */
  key: string
  /** Absent when the service couldn't be asked. */
  found?: Pick<SearchResult, 'teams' | 'competitions'> & { stale: boolean }
}

interface Search {
  query: string
  sport: Sport
  aliases: AliasTable
  state: Pick<AppState, 'catalog' | 'footballGeneration' | 'registry'>
  /** The last one, whatever it answers. */
  answer?: FollowAnswer | undefined
}

/** What the first run shows of a search for teams and competitions. */
export interface FollowResults extends Pick<SearchResult, 'teams' | 'competitions'> {
  /** The text is long enough for the service, and what it finds takes the place of the popular rows. */
  isAsked: boolean
  /** The service has had its say, or couldn't be asked. */
  isSettled: boolean
  /** Stands where there is no row. */
  note?: string | undefined
  /** Says that something may be missing. */
  staleNote?: string | undefined
}

export const FollowSearch = {
  /** Nicknames answer at once; the service's rows join them when they come. */
  results({ query, sport, aliases, state, answer }: Search): FollowResults {
    const isAsked = SearchQuery.remote(query, sport) !== undefined
    const current = isAsked && answer?.key === SearchQuery.taskKey(query, sport) ? answer : undefined
    const nicknames = SearchMerge.local(query, aliases, sport, state.footballGeneration)
    const served = { ...SearchMerge.noResults, ...current?.found }
    const found = SearchMerge.merge(nicknames, served, sport, state.catalog[sport] ?? [])
    // While too little is typed, the popular rows under these have the competitions.
    const { teams, competitions } = isAsked ? SearchMerge.withListed(found, query, sport, state) : found
    const hasRows = teams.length + competitions.length > 0
    return {
      isAsked,
      isSettled: current !== undefined,
      teams,
      competitions,
      note: isAsked && !hasRows ? noteOf(current, query, sport) : undefined,
      staleNote: SearchQuery.staleNote(current?.found?.stale ?? false),
    }
  },

  /** The arrow keys stop at the last row; up from the first one they let go of the rows. */
  move(selection: number | undefined, step: 1 | -1, count: number): number | undefined {
    const next = (selection ?? -1) + step
    return next < 0 ? undefined : Math.min(next, count - 1)
  },
}

function noteOf(answer: FollowAnswer | undefined, query: string, sport: Sport): string {
  if (!answer) return OnboardingCopy.searching
  if (!answer.found) return OnboardingCopy.searchUnreachable
  return `${BrowseCopy.noResults(SearchQuery.normalized(query), sport)}. ${BrowseCopy.noResultsHint()}`
}
