import { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'

/** The match page's link to tell that a match is a derby. */
export const DerbySuggestion = {
  title: 'Suggest a derby',

  /** For those who should know: the followers of a side. */
  offers({ sport, home, away, stakes }: Event, follows: Pick<FollowsState, 'teams'>): boolean {
    if ((sport !== 'football' && sport !== 'esports') || !home || !away) return false
    const teams = FollowsState.teamIds(follows)
    return !stakes?.includes('derby') && (teams.has(home.id) || teams.has(away.id))
  },
}
