import { byStart } from '../base/byStart'
import { lookUp } from '../base/lookUp'
import { withoutUndefined } from '../base/values'
import type { FollowsState } from '../follows/FollowsState'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event } from '../model/Event'
import type { Replay } from '../model/Replay'
import { ShieldState } from '../settings/ShieldState'
import { watchThis } from '../settings/watchThis'
import { SECOND } from '../time/iso'
import { ShieldPolicy } from './ShieldPolicy'

/** One row of the catch-up list. */
export interface CatchUpEntry {
  event: Event
  /** When the person marked it watched. */
  watched?: number
  replay?: Replay
}

type Copies = Readonly<Record<string, Event>>

// In seconds.
const replayLifetime = 86_400
const replayLookBack = 604_800

const maxReplayIds = 50
const maxLiveQueryIds = 50

/** What the person missed and means to watch, and what they watched in the last 30 days. */
export const CatchUp = {
  replayLifetime,
  maxReplayIds,

  /** The latest first. Expects each match once. */
  list(
    matches: readonly Event[],
    shield: ShieldState,
    now: number,
    follows?: Pick<FollowsState, 'teams' | 'players'>,
    replays: Readonly<Record<string, Replay>> = {},
  ): CatchUpEntry[] {
    const cutoff = historyStart(now)
    const isListed = (event: Event, watched?: number) =>
      watched !== undefined
        ? watched >= cutoff
        : shield.catchUp.has(event.id) ||
          (event.status.phase === 'finished' && ShieldPolicy.isShielded(event, shield, follows))
    return matches
      .filter((event) => isListed(event, lookUp(shield.watched, event.id)))
      .sort((a, b) => byStart(b, a))
      .map((event) =>
        withoutUndefined({
          event,
          watched: lookUp(shield.watched, event.id),
          replay: lookUp(replays, event.id),
        }),
      )
  },

  /** Each match once: the copy that is still kept up to date, else the one kept for the list. */
  events: (known: Copies, history: Copies): Event[] => [
    ...Object.values(known),
    ...Object.values(history).filter(({ id }) => !Object.hasOwn(known, id)),
  ],

  watchThis,

  /** Names the one notification that a match of the list sends. */
  noteIdentifier: (eventId: string): string => `replay:${eventId}`,

  /** The matches that have just finished for the person to catch up on, and were not told yet. */
  replayNotes(matches: readonly Event[], catchUpIds: ReadonlySet<string>, delivered: DeliveredLog): Event[] {
    const seen = new Set<string>()
    return matches.filter(({ id, status }) => {
      if (status.phase !== 'finished' || !catchUpIds.has(id) || seen.has(id)) return false
      seen.add(id)
      return !DeliveredLog.contains(delivered, CatchUp.noteIdentifier(id))
    })
  },

  /** The matches whose recordings are asked for: only esports matches have any. */
  replayIds: (entries: readonly CatchUpEntry[], now: number): string[] =>
    entries
      .map(({ event }) => event)
      .filter(({ id, status }) => id.startsWith('es:m:') && status.phase === 'finished')
      .filter(({ startTime }) => startTime >= now - replayLookBack * SECOND)
      .slice(0, maxReplayIds)
      .map(({ id }) => id),

  /** The "Watch later" matches to ask the service about, which may lie outside the follows. */
  liveQueryIds({ events, watched }: ShieldState, known: Copies, history: Copies): string[] {
    const waiting = [...events].filter(
      (id) =>
        !Object.hasOwn(watched, id) &&
        !Object.hasOwn(history, id) &&
        lookUp(known, id)?.status.phase !== 'finished',
    )
    const dated = waiting.flatMap((id) => lookUp(known, id) ?? []).sort((a, b) => byStart(b, a))
    const undated = waiting.filter((id) => !Object.hasOwn(known, id)).sort()
    return [...dated.map(({ id }) => id), ...undated].slice(0, maxLiveQueryIds)
  },

  /** The copy that keeps a match listed after the running ones let it go. */
  trimmed: (match: Event): Event =>
    withoutUndefined({
      ...match,
      segments: [],
      incidents: [],
      streams: [],
      lineups: undefined,
      stats: undefined,
      broadcasts: undefined,
      clips: undefined,
      estimate: undefined,
    }),

  /** Adds the matches that have finished. A copy is never refreshed. */
  copies(history: Copies, entries: readonly CatchUpEntry[]): Record<string, Event> {
    const added = entries
      .map(({ event }) => event)
      .filter(({ id, status }) => status.phase === 'finished' && !Object.hasOwn(history, id))
    return { ...history, ...Object.fromEntries(added.map((event) => [event.id, CatchUp.trimmed(event)])) }
  },

  /** Drops the matches watched, or else started, more than 30 days ago. */
  prune(history: Copies, { watched }: ShieldState, now: number): Record<string, Event> {
    const cutoff = historyStart(now)
    return Object.fromEntries(
      Object.entries(history).filter(([id, copy]) => (lookUp(watched, id) ?? copy.startTime) >= cutoff),
    )
  },
}

function historyStart(now: number): number {
  return now - ShieldState.historyRetention * SECOND
}
