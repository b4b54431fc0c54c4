import type { Participant } from '../model/Participant'
import type { SearchResult } from '../model/SearchResult'
import type { Sport } from '../model/Sport'
import type { RendererRegistry } from '../renderers/RendererRegistry'
import { characterCount, prefixCodePoints } from '../text/characters'
import { countryName } from '../text/countryName'
import { joinKnown } from './joinKnown'
import type { SearchScope } from './SearchScope'

/** The fewest characters that the service is asked for. */
const minLength = 3
/** The same for esports teams, whose names are short. */
const esportsMinLength = 2
/** The fewest characters that the nickname table is asked for. */
const localMinLength = 2
/** The most code points that a query keeps. */
const maxLength = 50

/** What every search field makes of the text typed into it. */
export const SearchQuery = {
  /** Seconds that a query must stay the same before the service is asked. */
  debounce: 0.4,
  /** Seconds until a search that failed is made again, for as long as its words stand there. */
  retryInterval: 10,

  /** Trimmed twice, since the cut can end in spaces. */
  normalized: (text: string): string => prefixCodePoints(text.trim(), maxLength).trim(),

  minimum: (sport: Sport, scope: SearchScope): number =>
    sport === 'esports' && scope === 'teams' ? esportsMinLength : minLength,

  /** What to ask the service, or nothing while the text is too short. */
  remote(text: string, sport: Sport, scope: SearchScope = 'teams'): string | undefined {
    return ofLength(SearchQuery.normalized(text), SearchQuery.minimum(sport, scope))
  },

  /** What to ask the nickname table, or nothing while the text is too short. */
  local: (text: string): string | undefined => ofLength(SearchQuery.normalized(text), localMinLength),

  /** Searches of the same key send the same request. */
  taskKey: (text: string, sport: Sport, scope: SearchScope = 'teams'): string =>
    `${sport}|${scope}|${SearchQuery.remote(text, sport, scope) ?? ''}`,

  placeholder(scope: SearchScope, sport: Sport): string {
    if (scope === 'teams') return 'Search teams and competitions'
    return sport === 'football' ? 'Search players by last name' : 'Search players'
  },

  /** Without the rows of another sport, which are still held just after a change of sport. */
  visible({ teams, competitions, players }: SearchResult, sport: Sport): SearchResult {
    const isOfSport = (row: { sport: Sport }) => row.sport === sport
    return {
      teams: teams.filter(isOfSport),
      competitions: competitions.filter(isOfSport),
      players: players.filter(isOfSport),
    }
  },

  /** Under a team's name: "Football, England" or "Dota 2". */
  subtitle({ sport, title, country }: Participant, registry: RendererRegistry): string {
    return joinKnown(
      registry.renderer(sport).typeName(title),
      sport === 'football' ? countryName(country) : undefined,
    )
  },

  staleNote(isStale: boolean, scope: SearchScope = 'teams'): string | undefined {
    if (!isStale) return undefined
    return `Some ${scope === 'teams' ? 'team' : 'player'} results are unavailable right now`
  },
}

function ofLength(query: string, minimum: number): string | undefined {
  return characterCount(query) >= minimum ? query : undefined
}
