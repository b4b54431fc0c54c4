import { Phase } from '../../../core/model/Event'
import type { BarDrawInput } from './BarPresence'

/** Finds the draws that bring the bar up by themselves: a match starts, goes on or pauses, or a countdown appears. */
export class FloorWatch {
  /** Each match is compared with itself, so that a bar rotating between matches brings up nothing. */
  private readonly seen = new Map<string, { phase: Phase; score: string | undefined }>()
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

  private isNewsOfPlay({ eventId = '', phase, score, hidesResult }: BarDrawInput): boolean {
    if (phase === undefined || !Phase.isInPlay(phase)) return false
    const before = this.seen.get(eventId)
    if (before && Phase.isInPlay(before.phase) && hidesResult) return false
    if (before && before.phase !== phase) return true
    if (phase === 'live') return this.after !== undefined
    // A break may last all night, and was shown when it began, if only before the program started. With another score
    // it is another one: the computer has slept through the play between them.
    return before ? before.score !== score : this.after === 'hide'
  }

  /** The bar had nothing to show. */
  hid(): void {
    this.after = 'hide'
    this.last = undefined
  }

  private remember({ kind, eventId, phase, score, liveEventIds }: BarDrawInput): void {
    this.after = undefined
    this.last = { kind, eventId }
    if (eventId !== undefined && phase !== undefined) this.seen.set(eventId, { phase, score })
    for (const id of this.seen.keys()) if (!liveEventIds.includes(id)) this.seen.delete(id)
  }
}
