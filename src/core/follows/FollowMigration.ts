/*
 * Takes a follows state to another football generation by building a new state, leaving the given
 * one as it is. Football teams, players and competitions become waiting entries that keep their
 * name, sport and title, while clubs found in the map stay followed under a new id. Football
 * events, and moments scoped to a football id, go without leaving an entry.
 */
import { sameValue } from '../base/values'
import { EntityID } from '../model/EntityID'
import type { RenumberedClubs } from '../nicknames/curatedClubs'
import type { FollowsState } from './FollowsState'
import { UnmatchedFollow, type UnmatchedFollowKind } from './UnmatchedFollow'

/** The service numbers football anew with every data source, so football follows can't be carried over by id. */
export const FollowMigration = {
  /**
   * The follows at that generation: those of football wait to be followed again by name, all but the clubs whose
   * new ids are known.
   */
  run(
    follows: FollowsState,
    generation: number | undefined,
    renumbered: RenumberedClubs = new Map(),
  ): FollowsState {
    // Handing back the same object makes the store's commit see equal states, so nothing is
    // counted or saved.
    if (generation === undefined || generation === follows.footballGeneration) return follows
    const moved = [
      ...waitingEntries(
        'team',
        follows.teams.filter(({ id }) => !renumbered.has(id)),
      ),
      ...waitingEntries('player', follows.players),
      ...waitingEntries('competition', follows.competitions),
    ]
    // An entry equal to one that waits already isn't listed again, but its follow still counts in
    // unmatchedNotice.
    const isNew = (entry: UnmatchedFollow) => !follows.unmatched.some((other) => sameValue(other, entry))
    return {
      ...follows,
      teams: follows.teams.flatMap((team) => {
        // Looked up before isKept, which would drop the club for its football id. Alert kinds,
        // level and reminder come along with the spread.
        const club = renumbered.get(team.id)
        if (club) return { ...team, id: club.id, name: club.name }
        return isKept(team) ? team : []
      }),
      players: follows.players.filter(isKept),
      competitions: follows.competitions.filter(isKept),
      events: follows.events.filter(isKept),
      moments: follows.moments
        .filter((moment) => !EntityID.isFootball(moment.scope))
        .map((moment) => ({ ...moment, eventIds: moment.eventIds.filter((id) => !EntityID.isFootball(id)) })),
      unmatched: [...follows.unmatched, ...moved.filter(isNew)],
      ...(moved.length > 0 && { unmatchedNotice: moved.length }),
      footballGeneration: generation,
    }
  },

  notice: (moved: number): string | undefined =>
    moved <= 0
      ? undefined
      : `Your football follows were updated for the new data source. ${moved} could not be matched: see Following.`,
}

const isKept = ({ id }: { id: string }): boolean => !EntityID.isFootball(id)

type Follow = Omit<UnmatchedFollow, 'kind' | 'oldId'> & { id: string }

function waitingEntries(kind: UnmatchedFollowKind, follows: readonly Follow[]): UnmatchedFollow[] {
  return follows
    .filter((follow) => !isKept(follow))
    .map(({ id, name, sport, title }) => UnmatchedFollow.make({ kind, oldId: id, name, sport, title }))
}
