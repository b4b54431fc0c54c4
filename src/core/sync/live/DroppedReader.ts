import { isPast } from '../../base/instants'
import { type Event, Phase } from '../../model/Event'
import { sides } from '../../model/Incident'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'

/** Seconds between two reads of matches by their ids. */
const readInterval = 60
const maxReads = 10

/** Reads matches by themselves that the live list has dropped, though more may come of them. */
export class DroppedReader {
  private lastRead = Number.NEGATIVE_INFINITY
  /** The matches that hadn't begun by the last read. */
  private delayed: ReadonlySet<string> = new Set()

  constructor(private readonly parts: Pick<SyncParts, 'service' | 'log'>) {}

  async read(task: SyncTask, dropped: readonly Event[], now: number): Promise<Event[]> {
    if (dropped.length === 0 || !isPast(this.lastRead, readInterval, now)) return []
    this.lastRead = now
    const { service, log } = this.parts
    const copies: Event[] = []
    const delayed = new Set<string>()
    for (const match of dropped.slice(0, maxReads)) {
      const { id } = match
      const copy = await service.read(
        task,
        (client) => client.event(id),
        (error) => log(`Match ${id}, no longer listed as live, skipped: ${describe(error)}`),
      )
      // While a match is played, the live list alone tells how.
      if (!copy || Phase.isInPlay(copy.status.phase)) continue
      const isDelayed = copy.status.phase === 'scheduled' && copy.startTime <= now
      if (isDelayed) delayed.add(id)
      // The copy may be from before the start. If the next one says the same, the start was taken back.
      if (!isDelayed || (this.delayed.has(id) && !hasScore(match))) copies.push(copy)
    }
    this.delayed = delayed
    return copies
  }
}

function hasScore({ score }: Event): boolean {
  return sides.some((side) => (score[side] ?? 0) > 0)
}
