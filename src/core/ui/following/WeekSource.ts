import { byStart } from '../../base/byStart'
import { FollowingSections, type PageMatches } from '../../calendar/FollowingSections'
import { FollowsState } from '../../follows/FollowsState'
import { Event, Phase } from '../../model/Event'
import { SportStyle } from '../../model/SportStyle'
import { SECOND } from '../../time/iso'

interface Input {
  /** The matches of the latest live answer. */
  liveEvents: readonly Event[]
  teamDetails: readonly PageMatches[]
  playerDetails: readonly PageMatches[]
  competitionDetails: readonly { readonly upcoming: readonly Event[]; readonly recent: readonly Event[] }[]
  momentEvents?: readonly Event[]
  knownEvents: Readonly<Record<string, Event>>
  follows: FollowsState
  now: number
  keep: (match: Event) => boolean
}

/** Seconds past a sport's typical length after which a match that no live answer carries is left out. */
const lapseMargin = 7200
const resumingDetails: ReadonlySet<string> = new Set(['Suspended', 'Interrupted'])
const resumingLabels: ReadonlySet<string> = new Set(['Suspended', 'Rain delay'])

/** Every followed match that the application holds, from whichever list has the freshest copy. */
export const WeekSource = {
  /** Each match once, earliest start first. */
  events(input: Input): Event[] {
    const { follows, keep, now } = input
    const isFollowed = FollowsState.reader(follows)
    const liveIds = new Set(input.liveEvents.map(({ id }) => id))
    return freshestCopies(input)
      .filter((match) => match.status.phase !== 'cancelled' || Event.isAbandoned(match))
      .filter(isFollowed)
      .filter((match) => !WeekSource.isLapsed(match, liveIds, now) && keep(match))
      .sort(byStart)
  },

  /** Whether a copy still says "live" though the match must be long over. */
  isLapsed({ id, sport, startTime, status }: Event, liveIds: ReadonlySet<string>, now: number): boolean {
    if (!Phase.isInPlay(status.phase) || liveIds.has(id) || sport === 'cricket') return false
    const resumes = resumingDetails.has(status.detail ?? '') || resumingLabels.has(status.periodLabel ?? '')
    if (status.phase === 'break' && resumes) return false
    const { typicalLength } = SportStyle.of(sport)
    return typicalLength !== undefined && now - startTime > (typicalLength + lapseMargin) * SECOND
  },
}

/** Of each match the copy furthest along; among equals the live answer's, then the known one. */
function freshestCopies(input: Input): Event[] {
  const pages = [
    ...[...input.teamDetails, ...input.playerDetails].flatMap(({ next, last }) => [...next, ...last]),
    ...input.competitionDetails.flatMap(({ upcoming, recent }) => [...upcoming, ...recent]),
    ...(input.momentEvents ?? []),
  ].map((match) => FollowingSections.freshest(match, input.knownEvents))
  const held = new Map<string, { match: Event; progress: number; rank: number }>()
  for (const [rank, copies] of [pages, Object.values(input.knownEvents), input.liveEvents].entries()) {
    for (const match of copies) {
      const progress = FollowingSections.progress(match.status.phase)
      const other = held.get(match.id)
      const isFresher =
        !other || progress > other.progress || (progress === other.progress && rank > other.rank)
      if (isFresher) held.set(match.id, { match, progress, rank })
    }
  }
  return Array.from(held.values(), ({ match }) => match)
}
