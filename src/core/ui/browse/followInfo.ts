import { FollowedMoment } from '../../follows/FollowedMoment'
import type { FollowsState } from '../../follows/FollowsState'

/** Whether something is followed, by id: lists ask it for every row on every draw. */
export function followInfo({ all }: { readonly all: FollowsState }) {
  const among = (ids: string[]) => {
    const followed = new Set(ids)
    return (id: string): boolean => followed.has(id)
  }
  return {
    team: among(all.teams.map(({ id }) => id)),
    player: among(all.players.map(({ id }) => id)),
    competition: among(all.competitions.map(({ id }) => id)),
    moment: among(all.moments.map((moment) => FollowedMoment.id(moment))),
  }
}
