import type { PageMatches } from '../../calendar/FollowingSections'
import type { FollowMomentKind } from '../../follows/FollowedMoment'
import type { FollowsState } from '../../follows/FollowsState'
import type { CompetitionDetail } from '../../model/CompetitionDetail'
import type { Event } from '../../model/Event'
import type { PlayerStatus } from '../../model/PlayerStatus'
import type { Sport } from '../../model/Sport'
import { PlayerFollowFilter } from '../../sync/PlayerFollowFilter'
import { WeekSource } from './WeekSource'

type ById<T> = Readonly<Record<string, T>>

/** What the week reads of everything the service has told. */
interface AppState {
  readonly liveEvents: readonly Event[]
  readonly teamDetails: ById<PageMatches>
  readonly playerDetails: ById<PageMatches>
  readonly competitionDetails: ById<Pick<CompetitionDetail, 'upcoming' | 'recent'>>
  readonly momentEvents: ById<readonly Event[]>
  readonly knownEvents: ById<Event>
  readonly playerStatus: ById<ById<PlayerStatus>>
}

export const MyWeekSection = {
  /** The person's followed matches, for the week to lay out. */
  events: (state: AppState, follows: FollowsState, pinnedIds: readonly string[], now: number): Event[] =>
    WeekSource.events({
      liveEvents: state.liveEvents,
      teamDetails: Object.values(state.teamDetails),
      playerDetails: Object.values(state.playerDetails),
      competitionDetails: Object.values(state.competitionDetails),
      momentEvents: Object.values(state.momentEvents).flat(),
      knownEvents: state.knownEvents,
      follows,
      now,
      keep: PlayerFollowFilter.keep(follows, state.playerStatus, pinnedIds),
    }),

  /** The kinds of the followed moments that each match belongs to, by the match's id. */
  momentKinds({ moments }: FollowsState): Record<string, FollowMomentKind[]> {
    const kinds = new Map<string, FollowMomentKind[]>()
    for (const { kind, eventIds } of moments) {
      for (const id of eventIds) kinds.set(id, [...(kinds.get(id) ?? []), kind])
    }
    return Object.fromEntries(kinds)
  },

  /** The sports with a chip to filter the week by. A muted one keeps its chip, whose menu unmutes it. */
  chipSports: (
    sports: readonly Sport[],
    inWeek: ReadonlySet<Sport>,
    favourites: readonly Sport[],
    muted: ReadonlySet<Sport>,
    selected?: Sport,
  ): Sport[] =>
    sports.filter(
      (sport) => inWeek.has(sport) || favourites.includes(sport) || muted.has(sport) || sport === selected,
    ),
}
