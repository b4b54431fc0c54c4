/*
 * Works out two lists of competitions from the app state: those followed, and a sport's popular
 * ones still open to follow. A follow that the catalogue can't answer for stays in the first list,
 * through a summary built from what the follow itself holds.
 */
import type { FollowedCompetition } from '../../follows/FollowedCompetition'
import type { FollowsState } from '../../follows/FollowsState'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { Sport } from '../../model/Sport'
import type { AppState } from '../../snapshot/AppState'
import { BrowseDiscover } from '../browse/BrowseDiscover'

type State = Pick<AppState, 'catalog' | 'catalogEntry' | 'footballGeneration' | 'sports'>
type Follows = Pick<FollowsState, 'competitions'>

export const CompetitionsBoard = {
  /** In the order in which they were followed. */
  followed: (state: State, { competitions }: Follows): CompetitionSummary[] =>
    competitions.map((follow) => state.catalogEntry(follow.id, follow.sport) ?? summaryOf(follow)),

  /** A sport's popular competitions that aren't followed yet. */
  toFind(state: State, { competitions }: Follows, sport: Sport): CompetitionSummary[] {
    const followed = new Set(competitions.map(({ id }) => id))
    const titleOrder = BrowseDiscover.titleOrder(state.sports)
    // A sport missing from the catalogue counts as having no competitions, so the ranking is
    // handed a list in either case.
    const catalog = state.catalog[sport] ?? []
    return BrowseDiscover.popular(sport, catalog, titleOrder, state.footballGeneration).filter(
      ({ id }) => !followed.has(id),
    )
  },
}

/** Stands in until the catalogue has the competition. */
function summaryOf({ id, sport, name, title }: FollowedCompetition): CompetitionSummary {
  // Fixed values, whatever the competition: they hold only until the catalogue's own entry takes
  // the place of this summary.
  const capabilities = {
    live: true,
    events: true,
    standings: false,
    bracket: false,
    lineups: false,
    clips: false,
  }
  return { id, sport, name, ...(title !== undefined && { title }), type: 'league', capabilities }
}
