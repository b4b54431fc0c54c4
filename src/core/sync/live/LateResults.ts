import { AlertContext } from '../../alerts/AlertContext'
import { byStart } from '../../base/byStart'
import { secondsBetween } from '../../base/instants'
import type { Event } from '../../model/Event'
import { Formula1Renderer } from '../../renderers/Formula1Renderer'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import { DroppedReader } from './DroppedReader'

// In seconds, both from when the end was first seen.
const correctionWait = 600
const classificationWait = 21_600

/** The matches of which more may come once the live list has them no longer. */
export class LateResults {
  private readonly dropped: DroppedReader

  constructor(private readonly parts: Pick<SyncParts, 'matches' | 'snapshot' | 'service' | 'log'>) {
    this.dropped = new DroppedReader(parts)
  }

  awaited(now: number): Event[] {
    const { matches, snapshot } = this.parts
    const { endsSeen, lastLiveTickAt = now } = snapshot.state
    // What came while nobody could ask is asked for once.
    const until = AlertContext.isAway({ now, lastTickAt: lastLiveTickAt }) ? lastLiveTickAt : now
    const ended = Object.entries(endsSeen).flatMap(([id, endSeen]) => {
      const match = matches.copy(id)
      if (match?.status.phase !== 'finished') return []
      const wait = lacksClassification(match) ? classificationWait : correctionWait
      return secondsBetween(until, endSeen) <= wait ? match : []
    })
    return matches.followed(ended).sort(byStart)
  }

  /** Copies of the sessions that the live list dropped before their classification came. */
  readDropped(
    task: SyncTask,
    awaited: readonly Event[],
    listedIds: ReadonlySet<string>,
    now: number,
  ): Promise<Event[]> {
    const late = awaited.filter((match) => lacksClassification(match) && !listedIds.has(match.id))
    return this.dropped.read(task, late, now)
  }
}

/** No alert tells a practice's, so none is waited for. */
function lacksClassification({ sport, round, results = [] }: Event): boolean {
  return sport === 'formula-1' && results.length === 0 && !Formula1Renderer.isPractice(round)
}
