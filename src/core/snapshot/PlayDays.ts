import type { FollowedEvent } from '../follows/FollowedEvent'
import type { Event } from '../model/Event'
import { MatchLength } from '../renderers/MatchLength'
import { DAY, SECOND } from '../time/iso'

const usualLookBack = 28_800
const daysOfTest = 5

/** A match, or what a follow holds of one that has no copy. */
type Known = Event | FollowedEvent

/**
 * A cricket Test runs up to five days from one start. Whoever asks whether a match may still be in play, or is
 * long over, asks here. Every other sport counts from the start.
 */
export const PlayDays = {
  /** When the last day of play starts. */
  lastStart: (match: Known): number => match.startTime + (dayCount(match) - 1) * DAY,

  /** How long after its start a match may still be in play, in seconds. */
  lookBack(match: Known): number {
    if (match.sport !== 'cricket') return usualLookBack
    if (!isCopy(match)) return (dayCount(match) * DAY) / SECOND
    const lastDay = MatchLength.cricketDay(match.format) + 3600
    return Math.max(usualLookBack, ((dayCount(match) - 1) * DAY) / SECOND + lastDay)
  },
}

function dayCount(match: Known): number {
  if (match.sport !== 'cricket') return 1
  // A follow doesn't say which format is played.
  if (!isCopy(match)) return daysOfTest
  return match.format === 'test' && !match.playDates?.length ? daysOfTest : MatchLength.playDays(match)
}

function isCopy(match: Known): match is Event {
  return 'status' in match
}
