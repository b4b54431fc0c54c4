import { Phase } from '../../../core/model/Event'
import type { BarDrawInput } from './BarPresence'

/** Finds the draws that bring the bar up by themselves: a match starts, goes on or pauses, or a countdown appears. */
export class FloorWatch {
  /** Each match is compared with itself, so that a bar rotating between matches brings up nothing. */
  private readonly phases = new Map<string, Phase>()
  private last: Pick<BarDrawInput, 'kind' | 'eventId'> | undefined
  private isAfterHide = true

  read(input: BarDrawInput): boolean {
    const { kind, eventId } = input
    const isNewCountdown =
      kind === 'countdown' && (this.last?.kind !== 'countdown' || this.last.eventId !== eventId)
    const isNews = isNewCountdown || this.isNewsOfPlay(input)
    this.remember(input)
    return isNews
  }

  private isNewsOfPlay({ eventId = '', phase, hidesResult }: BarDrawInput): boolean {
    if (phase === undefined || !Phase.isInPlay(phase)) return false
    if (this.isAfterHide) return true
    const before = this.phases.get(eventId)
    if (before === undefined || before === phase) return false
    return !(hidesResult && Phase.isInPlay(before))
  }

  /** The bar had nothing to show. */
  hid(): void {
    this.isAfterHide = true
    this.last = undefined
  }

  private remember({ kind, eventId, phase, liveEventIds }: BarDrawInput): void {
    this.isAfterHide = false
    this.last = { kind, eventId }
    if (eventId !== undefined && phase !== undefined) this.phases.set(eventId, phase)
    for (const id of this.phases.keys()) if (!liveEventIds.includes(id)) this.phases.delete(id)
  }
}
