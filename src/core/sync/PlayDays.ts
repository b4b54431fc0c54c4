import type { Event } from '../model/Event'
import { MatchLength } from '../renderers/MatchLength'
import { DAY } from '../time/iso'

const usualLookBack = 28_800

/**
 * A cricket Test runs up to five days from one start. Whoever asks whether a match may still be in play, or is
 * long over, asks here. Every other sport counts from the start.
 */
export const PlayDays = {
  /** When the last day of play starts. */
  lastStart({ sport, startTime, playDates }: Event): number {
    const furtherDays = sport === 'cricket' ? Math.max(0, (playDates?.length ?? 1) - 1) : 0
    return startTime + furtherDays * DAY
  },

  /** How long after its start a match may still be in play, in seconds. A match without a copy counts as usual. */
  lookBack(match: Event | undefined): number {
    if (match?.sport !== 'cricket') return usualLookBack
    return Math.max(usualLookBack, (MatchLength.expected(match) ?? 0) + 3600)
  },
}
