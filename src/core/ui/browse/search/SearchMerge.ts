import type { CompetitionSummary } from '../../../model/CompetitionSummary'
import type { SearchResult } from '../../../model/SearchResult'
import type { Sport } from '../../../model/Sport'
import { AliasMatch } from '../../../nicknames/AliasMatch'
import { AliasRow, type AliasTable } from '../../../nicknames/AliasRow'
import { SearchQuery } from '../../../nicknames/SearchQuery'
import type { AppState } from '../../../snapshot/AppState'
import { BrowseModel } from '../BrowseModel'
import { firstOfEach } from '../firstOfEach'

/** Joins what the nickname table knows, at once, with what the service answers. */
export const SearchMerge = {
  noResults: { teams: [], competitions: [], players: [] } satisfies SearchResult as SearchResult,

  /** The rows that go by the nickname typed. */
  local(text: string, table: AliasTable, sport: Sport, footballGeneration?: number): AliasRow[] {
    const query = SearchQuery.local(text)
    return query === undefined ? [] : AliasMatch.hits(query, table, sport, footballGeneration)
  },

  /**
   * Nicknames come first. A competition known by one is left out unless the sport's catalogue has it,
   * since only the catalogue says what its data covers.
   */
  merge(
    nicknames: readonly AliasRow[],
    answer: SearchResult,
    sport: Sport,
    catalog: readonly CompetitionSummary[],
  ): SearchResult {
    const served = SearchQuery.visible(answer, sport)
    const named = nicknames.filter((row) => row.sport === sport)
    const teams = named.filter((row) => !AliasRow.isCompetition(row)).map(AliasRow.participant)
    const competitions = named
      .filter(AliasRow.isCompetition)
      .flatMap(({ id }) => catalog.find((row) => row.id === id) ?? [])
    return {
      teams: ledBy(teams, served.teams),
      competitions: ledBy(competitions, served.competitions),
      players: served.players,
    }
  },

  /** Followed by the competitions that the page lists under the text itself: it alone knows countries and games. */
  withListed(
    found: SearchResult,
    text: string,
    sport: Sport,
    { catalog, registry }: Pick<AppState, 'catalog' | 'registry'>,
  ): SearchResult {
    const listed = BrowseModel.groups(catalog[sport] ?? [], sport, text, registry)
    const competitions = [...found.competitions, ...listed.flatMap((group) => group.competitions)]
    return { ...found, competitions: firstOfEach(competitions) }
  },
}

/** The leading rows, each as the service has it where it does, then the service's others. */
function ledBy<Row extends { id: string }>(leading: readonly Row[], served: readonly Row[]): Row[] {
  return firstOfEach([...leading.map((row) => served.find(({ id }) => id === row.id) ?? row), ...served])
}
