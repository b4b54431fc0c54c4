import { AlertContext } from '../../alerts/AlertContext'
import { byStart } from '../../base/byStart'
import { secondsBetween } from '../../base/instants'
import { type Event, Phase } from '../../model/Event'
import { Formula1Renderer } from '../../renderers/Formula1Renderer'
import { LiveQuery } from '../../snapshot/LiveQuery'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'

// In seconds, both from when the end was first seen.
const correctionWait = 600
const classificationWait = 21_600

/** Seconds between two reads of matches by their ids. */
const readInterval = 60
const maxReads = 10

/** The matches of which more may come once the live list has them no longer. */
export class LateResults {
  private lastRead = Number.NEGATIVE_INFINITY

  constructor(private readonly parts: Pick<SyncParts, 'matches' | 'snapshot' | 'service' | 'log'>) {}

  awaited(now: number): Event[] {
    const { matches, snapshot } = this.parts
    const { endsSeen, lastLiveTickAt = now } = snapshot.state
    // What came while nobody could ask is asked for once.
    const until = this.wasAway(now) ? lastLiveTickAt : now
    const ended = Object.entries(endsSeen).flatMap(([id, endSeen]) => {
      const match = matches.copy(id)
      if (match?.status.phase !== 'finished') return []
      const wait = lacksClassification(match) ? classificationWait : correctionWait
      return secondsBetween(until, endSeen) <= wait ? match : []
    })
    return matches.followed(ended).sort(byStart)
  }

  /**
   * Copies of the matches that the live list dropped before their end, as when one is called off while it is played,
   * and of the sessions that it dropped before their classification came.
   */
  async readDropped(
    task: SyncTask,
    query: LiveQuery,
    awaited: readonly Event[],
    listed: readonly Event[],
    now: number,
  ): Promise<Event[]> {
    const { service, matches, log } = this.parts
    // After an absence, they have been read by now.
    const played = this.wasAway(now)
      ? []
      : matches.all
          .filter((match) => Phase.isInPlay(match.status.phase) && LiveQuery.covers(query, match))
          .filter((match) => LiveQuery.isWindowOpen(match, now))
    const listedIds = new Set(listed.map(({ id }) => id))
    const dropped = [...awaited.filter(lacksClassification), ...played].filter(({ id }) => !listedIds.has(id))
    if (dropped.length === 0 || secondsBetween(now, this.lastRead) < readInterval) return []
    this.lastRead = now
    const copies: Event[] = []
    for (const { id } of dropped.slice(0, maxReads)) {
      const copy = await service.read(
        task,
        (client) => client.event(id),
        (error) => log(`Match ${id}, no longer listed as live, skipped: ${describe(error)}`),
      )
      // While it is played, the live list alone tells the score: this copy may be older.
      if (copy && !Phase.isInPlay(copy.status.phase)) copies.push(copy)
    }
    return copies
  }

  private wasAway(now: number): boolean {
    return AlertContext.isAway({ now, lastTickAt: this.parts.snapshot.state.lastLiveTickAt })
  }
}

/** No alert tells a practice's, so none is waited for. */
function lacksClassification({ sport, round, results = [] }: Event): boolean {
  return sport === 'formula-1' && results.length === 0 && !Formula1Renderer.isPractice(round)
}
