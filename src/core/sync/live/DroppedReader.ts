import { secondsBetween } from '../../base/instants'
import { type Event, Phase } from '../../model/Event'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'

/** Seconds between two reads of matches by their ids. */
const readInterval = 60
const maxReads = 10

/** Reads matches by themselves that the live list has dropped, though more may come of them. */
export class DroppedReader {
  private lastRead = Number.NEGATIVE_INFINITY

  constructor(private readonly parts: Pick<SyncParts, 'service' | 'log'>) {}

  async read(task: SyncTask, dropped: readonly Event[], now: number): Promise<Event[]> {
    if (dropped.length === 0 || secondsBetween(now, this.lastRead) < readInterval) return []
    this.lastRead = now
    const { service, log } = this.parts
    const copies: Event[] = []
    for (const { id } of dropped.slice(0, maxReads)) {
      const copy = await service.read(
        task,
        (client) => client.event(id),
        (error) => log(`Match ${id}, no longer listed as live, skipped: ${describe(error)}`),
      )
      if (copy && !mayBeOlder(copy, now)) copies.push(copy)
    }
    return copies
  }
}

/** While a match is played, the live list alone tells how: this copy may even be from before its start. */
function mayBeOlder({ status: { phase }, startTime }: Event, now: number): boolean {
  return Phase.isInPlay(phase) || (phase === 'scheduled' && startTime <= now)
}
