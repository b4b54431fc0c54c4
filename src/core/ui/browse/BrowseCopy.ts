import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { SearchQuery } from '../../nicknames/SearchQuery'
import { SearchScope } from '../../nicknames/SearchScope'
import { PackCopy } from '../../packs/PackCopy'
import { DetailCopy } from '../detail/DetailCopy'
import type { DiscoverSection } from './BrowseLayout'

/** The words of the pages that a person finds things to follow on. */
export const BrowseCopy = {
  /** While an answer of the service is on its way, and when there is none. */
  loading: 'Loading',
  loadFailed: "Couldn't load",

  sport: 'Sport',
  searchScope: 'Search scope',
  sections: {
    liveNow: 'Live now',
    forYou: 'Suggested',
    popular: 'Popular',
    moments: 'Moments',
    packs: PackCopy.packs,
  } satisfies Record<DiscoverSection, string> as Record<DiscoverSection, string>,
  allCompetitions: 'All competitions',
  teams: 'Teams',
  competitions: 'Competitions',
  players: 'Players',
  /** Under a sport's name. */
  competitionCount: (count: number): string | undefined =>
    count === 0 ? undefined : `${count} ${count === 1 ? 'competition' : 'competitions'}`,
  teamsOf: (competition: string, sport: Sport): string => `${DetailCopy.teams(sport)} of ${competition}`,

  loadingCatalog: 'Loading catalog',
  catalogFailed: "Couldn't load competitions",
  searching: 'Searching',
  searchFailed: "Couldn't search",
  resultCount: (count: number): string => `${count} ${count === 1 ? 'result' : 'results'}`,
  noResults: (query: string, sport: Sport): string =>
    `No results for "${query}" in ${SportStyle.of(sport).inSentence}`,
  /** `other` is what the sport can be searched for besides. */
  noResultsHint: (other?: SearchScope): string =>
    `${other ? `Look under ${SearchScope.title(other)}` : 'Check the spelling'}, or choose another sport above.`,
  searchPlayers: 'Search players',
  /** While too little is typed for the service to be asked. */
  searchHint: (sport: Sport): string =>
    `Type at least ${SearchQuery.minimum(sport, 'players')} letters of a ${sport === 'football' ? 'last name' : 'name'}.`,

  /** The button of a moment's menu. */
  chosen: (count: number): string => (count === 0 ? 'Choose' : `${count} followed`),
  /** What a screen reader says of it. */
  choose: (title: string): string => `${title}: choose`,
}
