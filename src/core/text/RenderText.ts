import type { ClockStyle } from '../time/ClockStyle'
import { calendarOf } from '../time/ZoneCalendar'

/** How every surface writes a score, a minute, a time and a day. */
export const RenderText = {
  /** A side that is not decided yet. */
  undecided: 'TBA',
  /** An en dash, between the two numbers of every score. */
  dash: '–',
  /** Seconds past a confirmed start after which a football match that hasn't begun is delayed. */
  delayedAfter: 600,

  score(score: { home?: number; away?: number }): string {
    return `${score.home ?? 0}${RenderText.dash}${score.away ?? 0}`
  },

  minuteText(minute: number, extra?: number): string {
    return extra !== undefined && extra > 0 ? `${minute}+${extra}'` : `${minute}'`
  },

  /** "19:00" today, "Thu 19:00" within six days, else "Sat 24 Oct 15:00". */
  clockTime(instant: number, now: number, timeZone: string, clock: ClockStyle = 'twentyFourHour'): string {
    const calendar = calendarOf(timeZone)
    const { hour, minute, weekday } = calendar.parts(instant)
    const time = RenderText.time(hour, minute, clock)
    const days = calendar.daysBetween(now, instant)
    if (days === 0) return time
    if (days >= 1 && days <= 6) return `${calendar.shortWeekdaySymbols[weekday]} ${time}`
    return `${RenderText.day(instant, timeZone)} ${time}`
  },

  time(hour: number, minute: number, clock: ClockStyle): string {
    if (clock === 'twentyFourHour') return `${twoDigits(hour)}:${twoDigits(minute)}`
    return `${hour % 12 || 12}:${twoDigits(minute)} ${hour < 12 ? 'AM' : 'PM'}`
  },

  /** "Sat 24 Oct" */
  day(instant: number, timeZone: string): string {
    const calendar = calendarOf(timeZone)
    const { weekday, day, month } = calendar.parts(instant)
    return `${calendar.shortWeekdaySymbols[weekday]} ${day} ${calendar.shortMonthSymbols[month - 1]}`
  },

  /** "UTC", "UTC+1" or "UTC+5:45": tells apart two times that read the same around a clock change. */
  utcOffset(instant: number, timeZone: string): string {
    const seconds = calendarOf(timeZone).secondsFromGMT(instant)
    if (seconds === 0) return 'UTC'
    const minutes = Math.floor(Math.abs(seconds) / 60)
    const rest = minutes % 60
    const hours = `UTC${seconds < 0 ? '-' : '+'}${Math.floor(minutes / 60)}`
    return rest === 0 ? hours : `${hours}:${twoDigits(rest)}`
  },

  calendar: calendarOf,
}

function twoDigits(value: number): string {
  return String(value).padStart(2, '0')
}
