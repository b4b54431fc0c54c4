import { AlertContext } from '../../alerts/AlertContext'
import { byStart } from '../../base/byStart'
import { secondsBetween } from '../../base/instants'
import type { Event } from '../../model/Event'
import { Formula1Renderer } from '../../renderers/Formula1Renderer'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'

// In seconds, both from when the end was first seen.
const correctionWait = 600
const classificationWait = 21_600

/** Seconds between two reads of sessions by their ids. */
const readInterval = 60

/** The followed matches whose result may still come, or be put right, after their end. */
export class LateResults {
  private lastRead = Number.NEGATIVE_INFINITY

  constructor(private readonly parts: Pick<SyncParts, 'matches' | 'snapshot' | 'service' | 'log'>) {}

  awaited(now: number): Event[] {
    const { matches, snapshot } = this.parts
    const { endsSeen, lastLiveTickAt = now } = snapshot.state
    // What came while nobody could ask is asked for once.
    const wasAway = secondsBetween(now, lastLiveTickAt) > AlertContext.awayThreshold
    const until = wasAway ? lastLiveTickAt : now
    const ended = Object.entries(endsSeen).flatMap(([id, endSeen]) => {
      const match = matches.copy(id)
      if (match?.status.phase !== 'finished') return []
      const wait = lacksClassification(match) ? classificationWait : correctionWait
      return secondsBetween(until, endSeen) <= wait ? match : []
    })
    return matches.followed(ended).sort(byStart)
  }

  /** Copies of the sessions that the live list dropped before their classification came. */
  async readDropped(
    task: SyncTask,
    awaited: readonly Event[],
    listed: readonly Event[],
    now: number,
  ): Promise<Event[]> {
    const { service, log } = this.parts
    const dropped = awaited.filter(
      (match) => lacksClassification(match) && !listed.some(({ id }) => id === match.id),
    )
    if (dropped.length === 0 || secondsBetween(now, this.lastRead) < readInterval) return []
    this.lastRead = now
    const copies: Event[] = []
    for (const { id } of dropped) {
      const copy = await service.read(
        task,
        (client) => client.event(id),
        (error) => log(`Classification of ${id} skipped: ${describe(error)}`),
      )
      if (copy) copies.push(copy)
    }
    return copies
  }
}

/** Nobody is told of a practice's. */
function lacksClassification({ sport, round, results = [] }: Event): boolean {
  return sport === 'formula-1' && results.length === 0 && !Formula1Renderer.isPractice(round)
}
