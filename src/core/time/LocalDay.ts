import { DAY, SECOND, utc } from './iso'
import { calendarOf, type ZoneCalendar } from './ZoneCalendar'

/**
 * The instant at which the zone's wall clock shows a reading, given as though it were a UTC time.
 * A time that happens twice gives the first; one that a clock change skips gives the end of the gap.
 */
export function instantOfWall(timeZone: string, wall: number): number {
  const calendar = calendarOf(timeZone)
  const candidates = [wall - DAY, wall + DAY]
    .map((probe) => wall - calendar.secondsFromGMT(probe) * SECOND)
    .sort((a, b) => a - b) as [number, number]
  const shown = candidates.find((instant) => instant + calendar.secondsFromGMT(instant) * SECOND === wall)
  return shown ?? endOfGap(calendar, ...candidates)
}

/** The first instant after the clock change that lies between the two. */
function endOfGap(calendar: ZoneCalendar, earlier: number, later: number): number {
  const before = calendar.secondsFromGMT(earlier)
  let low = earlier
  let high = later
  while (high - low > 1) {
    const middle = Math.floor((low + high) / 2)
    if (calendar.secondsFromGMT(middle) === before) low = middle
    else high = middle
  }
  return high
}

/** Local calendar days of a time zone, which are not always 24 hours long. */
export const LocalDay = {
  startOfDay(instant: number, timeZone: string): number {
    const { year, month, day } = calendarOf(timeZone).parts(instant)
    return instantOfWall(timeZone, utc(year, month, day))
  },

  /** The same local time of day, that many calendar days on. */
  addDays(instant: number, days: number, timeZone: string): number {
    const { year, month, day, hour, minute, second } = calendarOf(timeZone).parts(instant)
    const milliseconds = instant - Math.floor(instant / SECOND) * SECOND
    return instantOfWall(timeZone, utc(year, month, day + days, hour, minute, second)) + milliseconds
  },

  /** The start of the day that many days after the instant's. A clock change can take the midnight of either. */
  startOfLaterDay(instant: number, days: number, timeZone: string): number {
    const today = LocalDay.startOfDay(instant, timeZone)
    return LocalDay.startOfDay(LocalDay.addDays(today, days, timeZone), timeZone)
  },

  /** Month, day and hour past their range carry into the next unit. */
  atHour(year: number, month: number, day: number, hour: number, timeZone: string): number {
    return instantOfWall(timeZone, utc(year, month, day, hour))
  },
}
