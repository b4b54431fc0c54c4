import { byStart } from '../base/byStart'
import { lookUp } from '../base/lookUp'
import { FollowedMoment } from '../follows/FollowedMoment'
import { FollowMigration } from '../follows/FollowMigration'
import type { FollowsState } from '../follows/FollowsState'
import type { UnmatchedFollow } from '../follows/UnmatchedFollow'
import { Event, Phase } from '../model/Event'
import type { Sport } from '../model/Sport'
import type { SearchScope } from '../nicknames/SearchScope'
import type { CatchUpEntry } from '../shield/CatchUp'

/** The matches that a team's or a player's page lists. */
export interface PageMatches {
  readonly next: readonly Event[]
  readonly last: readonly Event[]
}

type Copies = Readonly<Record<string, Event>>

interface Input {
  /** The matches of the latest live answer. */
  liveEvents: readonly Event[]
  teamDetails: readonly PageMatches[]
  playerDetails?: readonly PageMatches[]
  knownEvents?: Copies
  /** The followed teams and every followed player's teams. */
  followedTeamIds: ReadonlySet<string>
  /** The matches followed one by one or through a moment. */
  followedEventIds?: ReadonlySet<string>
  keep?: (match: Event) => boolean
  /** Of followed championships in Formula 1, where nobody can follow anything else. */
  results?: readonly Event[]
}

/** The follows that wait to be followed again. */
export interface NeedsRefollow {
  entries: readonly UnmatchedFollow[]
  notice?: string
}

/** The most rows of Next and of Recent. */
const limit = 10
const playerRefollowUnavailable = 'Player follows are not available on the new data source yet.'

/** Which followed matches and which blocks the Following tab shows. */
export const FollowingSections = {
  limit,
  needsRefollowTitle: 'Needs re-follow',
  playerRefollowUnavailable,

  /** Each match stands in one list at most. */
  make(input: Input): { live: Event[]; next: Event[]; recent: Event[] } {
    const { knownEvents = {}, followedEventIds = new Set(), keep = () => true } = input
    const isFollowed = (match: Event) =>
      (followedEventIds.has(match.id) || Event.isOf(match, input.followedTeamIds)) && keep(match)

    const answered = input.liveEvents.filter(isFollowed)
    const live = answered.filter(({ status }) => Phase.isInPlay(status.phase)).sort(byStart)
    const copies = [
      ...[...input.teamDetails, ...(input.playerDetails ?? [])]
        .flatMap(({ next, last }) => [...next, ...last])
        .filter(isFollowed)
        .map((match) => FollowingSections.freshest(match, knownEvents)),
      ...[...followedEventIds].flatMap((id) => lookUp(knownEvents, id) ?? []).filter(keep),
    ]

    const shown = new Set(live.map(({ id }) => id))
    const rows = (matches: readonly Event[]) => [
      ...new Map(matches.filter(({ id }) => !shown.has(id)).map((match) => [match.id, match])).values(),
    ]
    const recent = rows(
      [...(input.results ?? []), ...copies, ...answered].filter(({ status }) => status.phase === 'finished'),
    )
      .sort((a, b) => byStart(b, a))
      .slice(0, limit)
    for (const { id } of recent) shown.add(id)
    const next = rows(
      copies.filter(({ status }) => status.phase === 'scheduled' || status.phase === 'postponed'),
    )
      .sort(byStart)
      .slice(0, limit)
    return { live, next, recent }
  },

  /** How far a match has come; of two copies the one further along is the newer. */
  progress(phase: Phase): 0 | 1 | 2 {
    if (phase === 'scheduled' || phase === 'postponed') return 0
    return Phase.isInPlay(phase) ? 1 : 2
  },

  /** A page is read again only now and then; the known copies follow every live answer. */
  freshest(paged: Event, known: Copies): Event {
    const copy = lookUp(known, paged.id)
    const progress = ({ status }: Event) => FollowingSections.progress(status.phase)
    // A match may also be put off while it is played. One that is back on is no longer known as postponed.
    const isPutOff = copy?.status.phase === 'postponed' && Phase.isInPlay(paged.status.phase)
    const isNewer = copy && (isPutOff || progress(copy) >= progress(paged))
    return isNewer ? copy : paged
  },

  hasNoFollows(follows: FollowsState, countingNeedsRefollow = true): boolean {
    const { teams, players, competitions, events, moments, unmatched } = follows
    return [teams, players, competitions, events, moments, countingNeedsRefollow ? unmatched : []].every(
      (list) => list.length === 0,
    )
  },

  showsEmptyState: (
    follows: FollowsState,
    catchUp: readonly CatchUpEntry[],
    favouriteSports: readonly Sport[],
  ): boolean =>
    FollowingSections.hasNoFollows(follows) && catchUp.length === 0 && favouriteSports.length === 0,

  needsRefollow({ unmatched, unmatchedNotice }: FollowsState): NeedsRefollow | undefined {
    if (unmatched.length === 0) return undefined
    const notice = unmatchedNotice === undefined ? undefined : FollowMigration.notice(unmatchedNotice)
    return { entries: unmatched, ...(notice !== undefined && { notice }) }
  },

  /** The search that a waiting follow's button opens. */
  refollowSearch: ({ kind, name, sport }: UnmatchedFollow): RefollowSearch => ({
    query: name,
    sport,
    scope: kind === 'player' ? 'players' : 'teams',
  }),

  /** Stands in place of that button where no search could find the follow. */
  refollowUnavailable: ({ kind, sport }: UnmatchedFollow, footballGeneration: number): string | undefined =>
    kind === 'player' && sport === 'football' && footballGeneration === 2
      ? playerRefollowUnavailable
      : undefined,

  /** Whether the tab's data credit names the source of esports data, given the sports of its rows. */
  creditsPandaScore({ teams, players, events, moments }: FollowsState, shown: ReadonlySet<Sport>): boolean {
    const followed = [...teams, ...players, ...events].map(({ sport }) => sport)
    return [...followed, ...moments.map(FollowedMoment.sport), ...shown].includes('esports')
  },
}

interface RefollowSearch {
  query: string
  sport: Sport
  scope: SearchScope
}
