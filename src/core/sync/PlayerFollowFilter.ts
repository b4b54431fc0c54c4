import { lookUp } from '../base/lookUp'
import type { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { type PlayerStatus, PlayerStatusRules } from '../model/PlayerStatus'

/** By match id, then by player id. */
type Statuses = Readonly<Record<string, Readonly<Record<string, PlayerStatus>>>>

export const PlayerFollowFilter = {
  /** False for a match that only followed players bring in when none of them is in its line-up. */
  keep(match: Event, follows: FollowsState, statuses: Statuses, pinnedIds: readonly string[]): boolean {
    const { id, competitionId, home, away } = match
    const isFollowed =
      pinnedIds.includes(id) ||
      follows.events.some((event) => event.id === id) ||
      follows.competitions.some((competition) => competition.id === competitionId) ||
      follows.teams.some((team) => team.id === home?.id || team.id === away?.id)
    if (isFollowed) return true
    const players = PlayerStatusRules.players(match, follows.players)
    // A player without a status counts as playing: the line-up isn't out.
    const ofMatch = lookUp(statuses, id) ?? {}
    return players.length === 0 || players.some((player) => lookUp(ofMatch, player.id) !== 'absent')
  },
}
