import { Phase } from '../../../core/model/Event'
import type { BarDrawInput } from './BarPresence'

/** Finds the draws that bring the bar up by themselves: a match starts, goes on or pauses, or a countdown appears. */
export class FloorWatch {
  /** Each match is compared with itself, so that a bar rotating between matches brings up nothing. */
  private readonly phases = new Map<string, Phase>()
  private last: Pick<BarDrawInput, 'kind' | 'eventId'> | undefined
  private isFirst = true

  read(input: BarDrawInput): boolean {
    const { kind, eventId, phase } = input
    const isInPlay = phase !== undefined && Phase.isInPlay(phase)
    const before = eventId === undefined ? undefined : this.phases.get(eventId)
    const turnsOrStarts = isInPlay && (this.isFirst || (before !== undefined && before !== phase))
    const isNewCountdown =
      kind === 'countdown' && (this.last?.kind !== 'countdown' || this.last.eventId !== eventId)
    this.remember(input)
    return turnsOrStarts || isNewCountdown
  }

  /** The bar had nothing to show. */
  hid(): void {
    this.isFirst = true
    this.last = undefined
  }

  private remember({ kind, eventId, phase, liveEventIds }: BarDrawInput): void {
    this.isFirst = false
    this.last = { kind, eventId }
    if (eventId !== undefined && phase !== undefined) this.phases.set(eventId, phase)
    for (const id of this.phases.keys()) if (!liveEventIds.includes(id)) this.phases.delete(id)
  }
}
