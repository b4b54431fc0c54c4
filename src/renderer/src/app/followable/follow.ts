import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import type { ParticipantRef } from '../../../../core/model/Participant'
import type { Player } from '../../../../core/model/Player'
import type { Sport } from '../../../../core/model/Sport'
import { api, send } from '../bridge'
import type { ListReads } from '../remote/usePage'

/** What a Follow toggle does: the opposite of what it shows. */
export const follow = {
  team(team: ParticipantRef, sport: Sport, title: string | undefined, following: boolean): void {
    send(following ? api.follows.unfollowTeam(team.id) : api.follows.followTeam(team, sport, title))
  },

  /** A player who is himself a side is followed as a team. */
  player(player: Player, following: boolean): void {
    const { id, name, sport, title } = player
    if (player.participant) follow.team({ id, name }, sport, title, following)
    else send(following ? api.follows.unfollowPlayer(id) : api.follows.followPlayer(player))
  },

  /** Sent whole, since the main process may not have it in its catalogue. */
  competition(competition: CompetitionSummary, following: boolean): void {
    const { id } = competition
    send(following ? api.follows.unfollowCompetition(id) : api.browse.followCompetition(competition))
  },
}

export function playerFollowed({ team, player }: ListReads['info'], { id, participant }: Player): boolean {
  return participant ? team(id) : player(id)
}
