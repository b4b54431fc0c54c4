import { Phase } from '../../../core/model/Event'
import type { BarDrawInput } from './BarPresence'

/** Finds the draws that bring the bar up by themselves: a match starts, goes on or pauses, or a countdown appears. */
export class FloorWatch {
  /** Each match is compared with itself, so that a bar rotating between matches brings up nothing. */
  private readonly phases = new Map<string, Phase>()
  private last: Pick<BarDrawInput, 'kind' | 'eventId'> | undefined
  /** What the next draw is the first one after. */
  private after: 'start' | 'hide' | undefined = 'start'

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
    const before = this.phases.get(eventId)
    if (before !== undefined && Phase.isInPlay(before) && hidesResult) return false
    if (before !== undefined && before !== phase) return true
    // A break may last all night, and was shown when it began, if only before the program started.
    return phase === 'live' ? this.after !== undefined : this.after === 'hide' && before === undefined
  }

  /** The bar had nothing to show. */
  hid(): void {
    this.after = 'hide'
    this.last = undefined
  }

  private remember({ kind, eventId, phase, liveEventIds }: BarDrawInput): void {
    this.after = undefined
    this.last = { kind, eventId }
    if (eventId !== undefined && phase !== undefined) this.phases.set(eventId, phase)
    for (const id of this.phases.keys()) if (!liveEventIds.includes(id)) this.phases.delete(id)
  }
}
