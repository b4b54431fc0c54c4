export const SECOND = 1000
export const MINUTE = 60_000
/** A fixed span of 24 hours. A day of the calendar goes through `LocalDay`. */
export const DAY = 86_400_000

const shape = /^(\d{4})-(\d\d)-(\d\d)T(\d\d):(\d\d):(\d\d)(?:\.(\d+))?(?:Z|([+-])(\d\d):?(\d\d))$/

/** The instant of an ISO-8601 text with seconds and a zone, or nothing for any other text. */
export function parseIso(text: string): number | undefined {
  const match = shape.exec(text)
  if (!match) return undefined
  const [year, month, day, hour, minute, second] = match.slice(1, 7).map(Number) as [
    number,
    number,
    number,
    number,
    number,
    number,
  ]
  const fraction = match[7] ?? ''
  const endOfDay = hour === 24 && minute === 0 && second === 0 && /^0*$/.test(fraction)
  if (month < 1 || month > 12 || day < 1 || day > daysInMonth(year, month)) return undefined
  if ((hour > 23 && !endOfDay) || minute > 59 || second > 59) return undefined
  const offsetHours = Number(match[9] ?? 0)
  const offsetMinutes = Number(match[10] ?? 0)
  if (offsetHours > 23 || offsetMinutes > 59) return undefined
  const offset = (offsetHours * 60 + offsetMinutes) * MINUTE * (match[8] === '-' ? -1 : 1)
  const milliseconds = Number(fraction.slice(0, 3).padEnd(3, '0'))
  return utc(year, month, day, hour, minute, second) + milliseconds - offset
}

/** The instant in UTC, always with three fraction digits: `2026-10-13T19:50:00.000Z`. */
export function formatIso(instant: number): string {
  return new Date(instant).toISOString()
}

/** The instant of a UTC date and time; fields past their range carry into the next unit. */
export function utc(year: number, month: number, day: number, hour = 0, minute = 0, second = 0): number {
  // `Date.UTC` reads the years 0 to 99 as 1900 to 1999.
  const date = new Date(0)
  date.setUTCFullYear(year, month - 1, day)
  date.setUTCHours(hour, minute, second)
  return date.getTime()
}

function daysInMonth(year: number, month: number): number {
  return new Date(utc(year, month + 1, 0)).getUTCDate()
}
