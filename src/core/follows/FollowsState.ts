import { withoutUndefined } from '../base/values'
import { codecApi, intCodec, lenient, lenientDefault, struct, type TypeOf, withDefault } from '../json/codec'
import { Event } from '../model/Event'
import { LenientArray } from '../model/lists'
import { FollowedCompetition } from './FollowedCompetition'
import { FollowedEvent } from './FollowedEvent'
import { FollowedMoment } from './FollowedMoment'
import { FollowedPlayer } from './FollowedPlayer'
import { FollowedTeam } from './FollowedTeam'
import { UnmatchedFollow, type UnmatchedFollowKind } from './UnmatchedFollow'

// A follow that this build can't read drops alone; a list that is none refuses the file.
const state = codecApi(
  struct({
    teams: withDefault(LenientArray.codec(FollowedTeam.codec), () => []),
    competitions: withDefault(LenientArray.codec(FollowedCompetition.codec), () => []),
    players: withDefault(LenientArray.codec(FollowedPlayer.codec), () => []),
    events: withDefault(LenientArray.codec(FollowedEvent.codec), () => []),
    moments: withDefault(LenientArray.codec(FollowedMoment.codec), () => []),
    /** The numbering that the football ids of these follows belong to. */
    footballGeneration: lenientDefault(intCodec, () => 1),
    /** Waiting to be followed again, in the order filed. */
    unmatched: lenientDefault(LenientArray.codec(UnmatchedFollow.codec), () => []),
    /** How many follows the last change of football source moved, until the person has seen it. */
    unmatchedNotice: lenient(intCodec),
  }),
)

/** Everything the person follows, each list in the order of following. */
export type FollowsState = TypeOf<typeof state>

export const FollowsState = {
  ...state,

  make: (fields: Partial<FollowsState> = {}): FollowsState =>
    withoutUndefined({ ...state.decodeOrThrow({}), ...fields }),

  /** The sides whose matches count as followed: the teams, and every team of a followed player. */
  participantIds: ({ teams, players }: Pick<FollowsState, 'teams' | 'players'>): Set<string> =>
    new Set([...teams.map((team) => team.id), ...players.flatMap((player) => player.teamIds)]),

  teamIds: ({ teams }: Pick<FollowsState, 'teams'>): Set<string> => new Set(teams.map((team) => team.id)),

  competitionIds: ({ competitions }: Pick<FollowsState, 'competitions'>): Set<string> =>
    new Set(competitions.map((competition) => competition.id)),

  momentEventIds: ({ moments }: Pick<FollowsState, 'moments'>): Set<string> =>
    new Set(moments.flatMap((moment) => moment.eventIds)),

  /** Whether synchronisation reads the match for these follows. */
  reads: (follows: FollowsState, match: Event): boolean => FollowsState.reader(follows)(match),

  /** Tells of one match after the other what `reads` does. */
  reader(follows: FollowsState): (match: Event) => boolean {
    const matches = FollowsState.momentEventIds(follows)
    for (const { id } of follows.events) matches.add(id)
    const competitions = FollowsState.competitionIds(follows)
    const sides = FollowsState.participantIds(follows)
    return (match) =>
      matches.has(match.id) || competitions.has(match.competitionId) || Event.isOf(match, sides)
  },

  isFollowing: (follows: FollowsState, { kind, id }: { kind: UnmatchedFollowKind; id: string }): boolean =>
    listOf(follows, kind).some((follow) => follow.id === id),

  /** Takes entries off the waiting list, in place, and the notice whose number would no longer be right. */
  removeUnmatched(follows: FollowsState, isRemoved: (entry: UnmatchedFollow) => boolean): void {
    const kept = follows.unmatched.filter((entry) => !isRemoved(entry))
    if (kept.length < follows.unmatched.length || kept.length === 0) delete follows.unmatchedNotice
    follows.unmatched = kept
  },

  /** Of the entries, those that neither wait already nor are followed by name. */
  unmatchedToAdd(follows: FollowsState, entries: readonly UnmatchedFollow[]): UnmatchedFollow[] {
    const waiting = new Set(follows.unmatched.map(UnmatchedFollow.id))
    return entries.filter((entry) => {
      const id = UnmatchedFollow.id(entry)
      const isFollowed = listOf(follows, entry.kind).some(({ name, sport }) =>
        UnmatchedFollow.isRefollowed(entry, entry.kind, name, sport),
      )
      if (isFollowed || waiting.has(id)) return false
      waiting.add(id)
      return true
    })
  },
}

function listOf(
  { teams, competitions, players }: FollowsState,
  kind: UnmatchedFollowKind,
): readonly (FollowedTeam | FollowedCompetition | FollowedPlayer)[] {
  return { team: teams, competition: competitions, player: players }[kind]
}
