import { byStart } from '../base/byStart'
import { FollowsState } from '../follows/FollowsState'
import { EffectiveStart } from '../model/EffectiveStart'
import { Event, Phase } from '../model/Event'
import { MatchLength } from '../renderers/MatchLength'
import { SECOND } from '../time/iso'

/** Followed matches that can't all be watched live. */
export interface ClashGroup {
  /** The members' ids, sorted and joined by "+". */
  key: string
  eventIds: string[]
  /** The members that are not watched live, once one is picked. */
  catchUp: string[]
  picked?: string
}

/** The match picked in each clash, by the clash's key. */
type Picks = Readonly<Record<string, string>>

const hour = 3600
const seriesLength: Record<number, number> = { 1: hour, 3: 2.5 * hour, 5: 4 * hour }

export const ClashPlanner = {
  key: (eventIds: readonly string[]): string => eventIds.toSorted().join('+'),

  /** How long a match occupies the person, in seconds; of a Test, the first day. */
  duration(match: Event): number {
    const { sport, bestOf = 0 } = match
    const length =
      sport === 'esports' ? (MatchLength.series(match) ?? seriesLength[bestOf]) : MatchLength.firstDay(match)
    return length ?? 2 * hour
  },

  /** The matches that the person means to watch. One that only a competition brings in is not among them. */
  candidates(matches: readonly Event[], follows: FollowsState, pinnedIds: readonly string[]): Event[] {
    const sides = FollowsState.participantIds(follows)
    const picked = new Set([...follows.events.map(({ id }) => id), ...pinnedIds])
    return matches.filter((match) => picked.has(match.id) || Event.isOf(match, sides))
  },

  /** Whether nobody can watch both live. A match that isn't known may be on at any time, one called off never is. */
  mayOverlap(a: Event | undefined, b: Event | undefined): boolean {
    if (!a || !b) return true
    if ([a, b].some(({ status }) => Phase.isCalledOff(status.phase))) return false
    const end = (match: Event) => EffectiveStart.of(match) + ClashPlanner.duration(match) * SECOND
    return EffectiveStart.of(a) < end(b) && EffectiveStart.of(b) < end(a)
  },

  /** Matches whose spans overlap, directly or through one another, in the order of their first start. */
  groups(matches: readonly Event[]): ClashGroup[] {
    const runs: string[][] = []
    let end = Number.NEGATIVE_INFINITY
    for (const { id, startTime, seconds } of spans(matches)) {
      if (startTime < end) runs.at(-1)!.push(id)
      else runs.push([id])
      end = Math.max(end, startTime + seconds * SECOND)
    }
    return runs
      .filter((ids) => ids.length > 1)
      .map((eventIds) => ({ key: ClashPlanner.key(eventIds), eventIds, catchUp: [] }))
  },

  /** A clash that gained or lost a match has another key; the pick is then found through its match. */
  pick(groups: readonly ClashGroup[], picks: Picks): ClashGroup[] {
    const stored = Object.entries(picks).sort(([a], [b]) => (a < b ? -1 : 1))
    return groups.map((group) => {
      const own = stored.filter(([, id]) => group.eventIds.includes(id))
      const picked = (own.find(([key]) => key === group.key) ?? own[0])?.[1]
      if (picked === undefined) return group
      return { ...group, picked, catchUp: group.eventIds.filter((id) => id !== picked) }
    })
  },

  /** The keys of the picks that are done with: a match of theirs has finished. */
  stalePicks(matches: readonly Event[], picks: Picks): string[] {
    const finished = new Set(matches.filter(({ status }) => status.phase === 'finished').map(({ id }) => id))
    return Object.entries(picks)
      .filter(([key, id]) => [id, ...key.split('+')].some((member) => finished.has(member)))
      .map(([key]) => key)
      .sort()
  },
}

function spans(matches: readonly Event[]): { id: string; startTime: number; seconds: number }[] {
  const open = new Map<string, Event>()
  for (const match of matches) {
    const { phase } = match.status
    if ((phase === 'scheduled' || Phase.isInPlay(phase)) && !open.has(match.id)) open.set(match.id, match)
  }
  return [...open.values()]
    .map((match) => ({
      id: match.id,
      startTime: EffectiveStart.of(match),
      seconds: ClashPlanner.duration(match),
    }))
    .sort(byStart)
}
