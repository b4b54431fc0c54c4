import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { type PlayerStatuses, PlayerStatusRules } from '../model/PlayerStatus'

export const PlayerFollowFilter = {
  /** Leaves out the matches that only followed players bring in when none of them is in the line-up. */
  keep(
    follows: FollowsState,
    statuses: PlayerStatuses,
    pinnedIds: readonly string[],
  ): (match: Event) => boolean {
    const isFollowed = FollowsState.reader({ ...follows, players: [], moments: [] })
    return (match) => {
      if (pinnedIds.includes(match.id) || isFollowed(match)) return true
      const players = PlayerStatusRules.players(match, follows.players)
      return players.length === 0 || PlayerStatusRules.present(match, players, statuses).length > 0
    }
  },
}
