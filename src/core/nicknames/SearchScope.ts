import type { Sport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'

/** What a search looks for; "teams" finds competitions too. */
export const allSearchScope = ['teams', 'players'] as const
export type SearchScope = (typeof allSearchScope)[number]

export const SearchScope = {
  title: (scope: SearchScope): string => (scope === 'teams' ? 'Teams & competitions' : 'Players'),

  /** The football source of generation 2 has no player search. */
  offered(sport: Sport, footballDataGeneration?: number): readonly SearchScope[] {
    const players =
      SportStyle.of(sport).hasPlayerSearch && !(sport === 'football' && footballDataGeneration === 2)
    return players ? allSearchScope : ['teams']
  },

  /** The one beside it, where the sport has it. */
  other: (scope: SearchScope, sport: Sport, footballDataGeneration?: number): SearchScope | undefined =>
    SearchScope.offered(sport, footballDataGeneration).find((offered) => offered !== scope),

  valid: (scope: SearchScope, sport: Sport, footballDataGeneration?: number): SearchScope =>
    SearchScope.offered(sport, footballDataGeneration).includes(scope) ? scope : 'teams',
}
