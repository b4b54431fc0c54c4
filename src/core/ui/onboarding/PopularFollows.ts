import { lookUp } from '../../base/lookUp'
import type { FollowedTeam } from '../../follows/FollowedTeam'
import { CompetitionAlerting } from '../../model/CompetitionAlerting'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { ParticipantRef } from '../../model/Participant'
import type { Sport } from '../../model/Sport'
import { AliasMatch } from '../../nicknames/AliasMatch'
import type { AliasTable } from '../../nicknames/AliasRow'
import type { AppState } from '../../snapshot/AppState'
import { BrowseDiscover } from '../browse/BrowseDiscover'
import { type ClubChip, PopularList } from '../browse/popular/PopularList'
import { OnboardingCopy } from './OnboardingCopy'

/** Rows or chips under a header, or a line in their place. */
export type PopularGroup = { header: string } & (
  | { kind: 'teams'; teams: readonly ParticipantRef[] }
  | { kind: 'chips'; chips: readonly ClubChip[] }
  | { kind: 'competitions'; line?: string; competitions: readonly CompetitionSummary[] }
  | { kind: 'note'; note: string }
)

type Sources = Pick<AppState, 'catalog' | 'footballGeneration' | 'catalogErrorFor'>

/** What the first run offers of a sport before anything is typed. */
export const PopularFollows = {
  groups(sport: Sport, state: Sources, aliases: AliasTable): PopularGroup[] {
    if (sport === 'esports') {
      const chips = PopularList.esportsOrgs().map((chip): ClubChip => ({ kind: 'search', chip }))
      return [{ kind: 'chips', header: OnboardingCopy.popularOrgs, chips }]
    }
    const clubs = sport === 'football' ? footballClubs(state, aliases) : []
    return [...clubs, ...competitions(sport, state)]
  },

  /** What following a competition brings; absent where it brings as much as a team. */
  competitionsLine: (sport: Sport): string | undefined =>
    CompetitionAlerting.standsForClubs(sport) ? undefined : OnboardingCopy.competitionsLine,

  /** An organisation has a team in many games; one of them is enough. */
  followsOrganisation(label: string, teams: readonly Pick<FollowedTeam, 'name'>[]): boolean {
    const wanted = AliasMatch.fold(label)
    return teams.some(({ name }) => AliasMatch.fold(name) === wanted)
  },

  /** The team whose crest stands for an organisation. */
  logoTeam: (label: string): string | undefined => lookUp(PopularList.esportsOrgLogoIds, label),
}

function footballClubs({ footballGeneration }: Sources, aliases: AliasTable): PopularGroup[] {
  const chips = PopularList.footballTeamChips(footballGeneration, aliases)
  return chips
    ? chips.map((group) => ({ kind: 'chips', ...group }))
    : PopularList.footballTeams().map((group) => ({ kind: 'teams', ...group }))
}

function competitions(sport: Sport, state: Sources): PopularGroup[] {
  const header = OnboardingCopy.competitionsLabel
  const catalog = state.catalog[sport]
  if (!catalog) {
    const note = state.catalogErrorFor(sport) ?? OnboardingCopy.loadingCompetitions
    return [{ kind: 'note', header, note }]
  }
  const popular = BrowseDiscover.popular(sport, catalog, [], state.footballGeneration)
  if (popular.length === 0) return []
  const line = PopularFollows.competitionsLine(sport)
  return [{ kind: 'competitions', header, ...(line && { line }), competitions: popular }]
}
