export const SECOND = 1000
export const MINUTE = 60_000
export const HOUR = 3_600_000
/** A fixed span of 24 hours. A day of the calendar goes through `LocalDay`. */
export const DAY = 86_400_000

const shape = /^\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(?:\.\d+)?(?:Z|[+-]\d\d:?\d\d)$/

/** The instant of an ISO-8601 text with seconds and a zone, or nothing for any other text. */
export function parseIso(text: string): number | undefined {
  if (!shape.test(text)) return undefined
  const year = number(text, 0, 4)
  const month = number(text, 5, 7)
  const day = number(text, 8, 10)
  const hour = number(text, 11, 13)
  const minute = number(text, 14, 16)
  const second = number(text, 17, 19)
  if (month < 1 || month > 12 || day < 1 || day > daysInMonth(year, month)) return undefined
  if (hour > 24 || minute > 59 || second > 59) return undefined

  let end = 19
  let milliseconds = 0
  if (text[end] === '.') {
    const fraction = end + 1
    do end += 1
    while (isDigit(text, end))
    milliseconds =
      number(text, fraction, Math.min(end, fraction + 3)) * 10 ** Math.max(0, 3 - (end - fraction))
  }
  // Hour 24 is the midnight that ends the day, and nothing past it.
  if (hour === 24 && /[^0]/.test(text.slice(14, end).replace(/[:.]/g, ''))) return undefined

  const instant = utc(year, month, day, hour, minute, second) + milliseconds
  if (text[end] === 'Z') return writable(instant)
  const offsetHours = number(text, end + 1, end + 3)
  const offsetMinutes = number(text, text.length - 2, text.length)
  if (offsetHours > 23 || offsetMinutes > 59) return undefined
  const offset = (offsetHours * 60 + offsetMinutes) * MINUTE
  return writable(text[end] === '-' ? instant + offset : instant - offset)
}

const firstInstant = utc(0, 1, 1)
const lastInstant = Date.UTC(10_000, 0, 1) - 1

/** In UTC a year may have passed four digits, or year 0: such an instant is written in another form. */
function writable(instant: number): number | undefined {
  return instant >= firstInstant && instant <= lastInstant ? instant : undefined
}

/** The instant in UTC, always with three fraction digits: `2026-10-13T19:50:00.000Z`. */
export function formatIso(instant: number): string {
  return new Date(instant).toISOString()
}

/** "2026-10-13" */
export function utcDay(instant: number): string {
  return formatIso(instant).slice(0, 10)
}

/** The instant of a UTC date and time; fields past their range carry into the next unit. */
export function utc(year: number, month: number, day: number, hour = 0, minute = 0, second = 0): number {
  if (year >= 100) return Date.UTC(year, month - 1, day, hour, minute, second)
  // `Date.UTC` reads the years 0 to 99 as 1900 to 1999.
  const date = new Date(0)
  date.setUTCFullYear(year, month - 1, day)
  date.setUTCHours(hour, minute, second)
  return date.getTime()
}

function daysInMonth(year: number, month: number): number {
  if (month === 2) return year % 4 === 0 && (year % 100 !== 0 || year % 400 === 0) ? 29 : 28
  return month === 4 || month === 6 || month === 9 || month === 11 ? 30 : 31
}

/** The whole number that stands between two places of a text, read without cutting it out. */
function number(text: string, from: number, to: number): number {
  let value = 0
  for (let i = from; i < to; i++) value = value * 10 + text.charCodeAt(i) - 48
  return value
}

function isDigit(text: string, at: number): boolean {
  const code = text.charCodeAt(at)
  return code >= 48 && code <= 57
}
