import { adding } from '../base/instants'

/** Which candidate is on show, and since when. */
export interface IslandCyclePosition {
  eventId?: string
  shownSince: number
}

/** Seconds that each match is shown: the bar changes seldom, and every live match still gets its turn. */
const interval = 10

/** The rotation of the bar among its candidates, whose ids come in their order. */
export const IslandCycle = {
  start: { shownSince: Number.NEGATIVE_INFINITY } as IslandCyclePosition,

  /** `kept` is the match under the pointer; `holding` keeps whichever is on show. */
  step(
    position: IslandCyclePosition,
    ids: readonly string[],
    holding: boolean,
    now: number,
    kept?: string,
  ): IslandCyclePosition {
    const { eventId, shownSince } = position
    if (kept !== undefined && ids.includes(kept)) return { eventId: kept, shownSince: now }
    if (ids.length === 0) return { shownSince }
    if (eventId === undefined || !ids.includes(eventId)) return { eventId: ids[0], shownSince: now }
    // A clock that was set back would hold the match until it has caught up.
    if (holding || shownSince > now) return { eventId, shownSince: now }
    if (ids.length === 1 || now < adding(shownSince, interval)) return position
    return { eventId: ids[(ids.indexOf(eventId) + 1) % ids.length], shownSince: now }
  },

  /** After a scene the bar stays on the scene's match for a whole turn, if it is a candidate. */
  continuing: (
    sceneEventId: string,
    position: IslandCyclePosition,
    ids: readonly string[],
    now: number,
  ): IslandCyclePosition =>
    ids.includes(sceneEventId) ? { eventId: sceneEventId, shownSince: now } : position,

  /** The same match, its turn starting over. */
  held: ({ eventId }: IslandCyclePosition, now: number): IslandCyclePosition => ({
    eventId,
    shownSince: now,
  }),

  /** When the next candidate takes over. */
  nextSwitch: ({ shownSince }: IslandCyclePosition, count: number, holding: boolean): number | undefined =>
    count < 2 || holding ? undefined : adding(shownSince, interval),
}
