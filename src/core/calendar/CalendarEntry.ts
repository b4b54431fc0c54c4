import { sameValue } from '../base/values'
import { SECOND } from '../time/iso'

/** A match as a calendar holds it. */
export interface CalendarEntry {
  eventId: string
  title: string
  start: number
  end: number
  notes: string
}

export const CalendarEntry = {
  equals: (a: CalendarEntry, b: CalendarEntry): boolean => sameValue(a, b),

  /** Calendars keep whole seconds, so an entry is compared with what it reads back as. */
  roundedToSeconds: (entry: CalendarEntry): CalendarEntry => ({
    ...entry,
    start: wholeSecond(entry.start),
    end: wholeSecond(entry.end),
  }),
}

function wholeSecond(instant: number): number {
  return Math.floor(instant / SECOND) * SECOND
}
