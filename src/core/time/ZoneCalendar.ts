import { Memo } from '../base/Memo'
import { DAY, MINUTE, SECOND, utc } from './iso'

/** What a wall clock in a zone shows: month 1 to 12, weekday 0 for Sunday. */
export interface CivilParts {
  year: number
  month: number
  day: number
  hour: number
  minute: number
  second: number
  weekday: number
}

/** The calendar of one time zone. Names are English whatever the locale. */
export interface ZoneCalendar {
  readonly timeZone: string
  readonly shortWeekdaySymbols: readonly string[]
  readonly shortMonthSymbols: readonly string[]
  readonly amSymbol: string
  readonly pmSymbol: string
  parts(instant: number): CivilParts
  /** The zone's offset at the instant, positive east of Greenwich. */
  secondsFromGMT(instant: number): number
  /** Local calendar days from one instant's date to the other's. */
  daysBetween(from: number, to: number): number
}

const shortWeekdaySymbols = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']
const shortMonthSymbols = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec']

/** Throws for a zone that the time-zone database lacks. */
export function makeCalendar(timeZone: string): ZoneCalendar {
  const format = new Intl.DateTimeFormat('en-US', {
    timeZone,
    calendar: 'gregory',
    numberingSystem: 'latn',
    hourCycle: 'h23',
    year: 'numeric',
    month: 'numeric',
    day: 'numeric',
    hour: 'numeric',
    minute: 'numeric',
    second: 'numeric',
  })
  const offsets = new Memo<number, number>(4096)
  /** The wall reading, as though it were a UTC time. */
  const wall = (instant: number): number => {
    // Clocks change on the minute, and asking for a reading is slow.
    const minute = Math.floor(instant / MINUTE) * MINUTE
    return wholeSecond(instant) + offsets.value(minute, () => reading(minute) - minute)
  }
  const reading = (instant: number): number => {
    const field = { year: 0, month: 0, day: 0, hour: 0, minute: 0, second: 0 }
    for (const { type, value } of format.formatToParts(instant)) {
      if (type in field) field[type as keyof typeof field] = Number(value)
    }
    return utc(field.year, field.month, field.day, field.hour % 24, field.minute, field.second)
  }
  const civilDay = (instant: number) => Math.floor(wall(instant) / DAY)
  return {
    timeZone,
    shortWeekdaySymbols,
    shortMonthSymbols,
    amSymbol: 'AM',
    pmSymbol: 'PM',
    parts(instant) {
      const date = new Date(wall(instant))
      return {
        year: date.getUTCFullYear(),
        month: date.getUTCMonth() + 1,
        day: date.getUTCDate(),
        hour: date.getUTCHours(),
        minute: date.getUTCMinutes(),
        second: date.getUTCSeconds(),
        weekday: date.getUTCDay(),
      }
    },
    secondsFromGMT: (instant) => (wall(instant) - wholeSecond(instant)) / SECOND,
    daysBetween: (from, to) => civilDay(to) - civilDay(from),
  }
}

const calendars = new Memo<string, ZoneCalendar>(64)

/** The zone's calendar, made once and kept: every list row asks for one. */
export function calendarOf(timeZone: string): ZoneCalendar {
  return calendars.value(timeZone, () => makeCalendar(timeZone))
}

function wholeSecond(instant: number): number {
  return Math.floor(instant / SECOND) * SECOND
}
