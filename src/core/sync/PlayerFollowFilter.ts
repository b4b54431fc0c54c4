import { lookUp } from '../base/lookUp'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { type PlayerStatus, PlayerStatusRules } from '../model/PlayerStatus'

/** By match id, then by player id. */
type Statuses = Readonly<Record<string, Readonly<Record<string, PlayerStatus>>>>

export const PlayerFollowFilter = {
  /** Leaves out the matches that only followed players bring in when none of them is in the line-up. */
  keep(follows: FollowsState, statuses: Statuses, pinnedIds: readonly string[]): (match: Event) => boolean {
    const isFollowed = FollowsState.reader({ ...follows, players: [], moments: [] })
    return (match) => {
      if (pinnedIds.includes(match.id) || isFollowed(match)) return true
      const players = PlayerStatusRules.players(match, follows.players)
      // A player without a status counts as playing: the line-up isn't out.
      const ofMatch = lookUp(statuses, match.id) ?? {}
      return players.length === 0 || players.some((player) => lookUp(ofMatch, player.id) !== 'absent')
    }
  },
}
