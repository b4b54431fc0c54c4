import { DAY, SECOND, utc } from '../time/iso'
import { calendarOf } from '../time/ZoneCalendar'
import { QuietHours } from './QuietHours'

export const QuietHoursShift = {
  /** When the person can be disturbed: the instant itself, or the end of the quiet hours that it falls in. */
  end(quietHours: QuietHours, after: number, timeZone: string): number {
    if (!QuietHours.contains(quietHours, after, timeZone)) return after
    const { endMinutes } = quietHours
    return nextTime(after, Math.floor(endMinutes / 60), endMinutes % 60, timeZone)
  },
}

/**
 * The first instant after the given one at which the wall clock shows the time. Unlike elsewhere, a time that
 * happens twice can be the second one, and one that a clock change skips is read with the offset before it.
 */
function nextTime(instant: number, hour: number, minute: number, timeZone: string): number {
  const calendar = calendarOf(timeZone)
  const { year, month, day } = calendar.parts(instant)
  const answers = [0, 1, 2].flatMap((days) => {
    const wall = utc(year, month, day + days, hour, minute)
    const before = wall - calendar.secondsFromGMT(wall - DAY) * SECOND
    const after = wall - calendar.secondsFromGMT(wall + DAY) * SECOND
    const shown = [before, after].filter((each) => each + calendar.secondsFromGMT(each) * SECOND === wall)
    return shown.length > 0 ? shown.sort((a, b) => a - b) : [before]
  })
  return answers.find((answer) => answer > instant) ?? instant
}
