import { Event } from '../model/Event'
import type { SportStyle } from '../model/SportStyle'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'
import { SECOND } from '../time/iso'

/** How a match that hasn't begun reads. Each sport decides what makes it delayed. */
export const MatchStart = {
  /** The service's own word, and ours. */
  delayedWord: 'Delayed',

  isServedAsDelayed: ({ status }: Event): boolean =>
    status.phase === 'scheduled' && status.detail === MatchStart.delayedWord,

  /** Past its start by more than the sport allows, while the service says nothing at all about it. */
  isLate({ status, startTime }: Event, now: number, { delayedAfter }: SportStyle): boolean {
    if (status.phase !== 'scheduled' || status.detail !== undefined) return false
    return delayedAfter !== undefined && now - startTime > delayedAfter * SECOND
  },

  isPlain: (event: Event, isDelayed: boolean): boolean =>
    event.status.phase === 'scheduled' && Event.hasConfirmedStartTime(event) && !isDelayed,

  text(event: Event, isDelayed: boolean, now: number, timeZone: string, clock?: ClockStyle): string {
    if (!Event.hasConfirmedStartTime(event)) return Event.timeTBDDetail
    return isDelayed ? MatchStart.delayedWord : RenderText.clockTime(event.startTime, now, timeZone, clock)
  },
}
