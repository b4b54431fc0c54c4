import type { Event } from '../model/Event'

type Series = Pick<Event, 'bestOf' | 'firstTo' | 'resultOnly'>

/** How long a series is, in words. */
export const SeriesFormat = {
  /** "best of 3" or "first to 3" */
  long: (event: Series): string | undefined => format(event, 'best of '),
  /** "Bo3" or "first to 3" */
  short: (event: Series): string | undefined => format(event, 'Bo'),
}

function format({ resultOnly, bestOf, firstTo }: Series, bestOfWords: string): string | undefined {
  // A match that only reports its result counts as one game.
  if (resultOnly) return undefined
  if (bestOf !== undefined) return `${bestOfWords}${bestOf}`
  return firstTo === undefined ? undefined : `first to ${firstTo}`
}
