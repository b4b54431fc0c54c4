import { byStart } from '../base/byStart'
import { Event, Phase } from '../model/Event'
import type { Sport } from '../model/Sport'
import { MatchLength } from '../renderers/MatchLength'
import { RenderText } from '../text/RenderText'
import { DAY, SECOND } from '../time/iso'
import { LocalDay } from '../time/LocalDay'
import { byCompetition } from './byCompetition'

export interface WeekDay {
  /** The instant at which the local day begins. */
  start: number
  /** In the order of display. */
  events: readonly Event[]
  /** Where the list scrolls to. */
  id: string
}

/** The followed matches of seven local days; a day without any is left out. */
export interface WeekAgenda {
  days: readonly WeekDay[]
}

/** Local days from today on. */
const length = 7

export const WeekAgenda = {
  make(matches: readonly Event[], now: number, timeZone: string): WeekAgenda {
    const today = LocalDay.startOfDay(now, timeZone)
    const end = LocalDay.startOfLaterDay(today, length, timeZone)
    const days = new Map<number, Event[]>()
    const add = (start: number, match: Event) => days.set(start, [...(days.get(start) ?? []), match])
    for (const match of matches) {
      if (!isNear(match, today, end)) continue
      const own = WeekAgenda.dayStart(match, timeZone)
      if (own >= today && own < end) add(own, match)
      for (const later of WeekAgenda.laterPlayDays(match, timeZone)) {
        if (later > today && later < end) add(later, match)
      }
    }
    return {
      days: [...days]
        .sort(([a], [b]) => a - b)
        .map(([start, events]) => ({
          start,
          events: events.sort(inDisplayOrder),
          id: WeekAgenda.dayAnchor(start),
        })),
    }
  },

  isEmpty: ({ days }: WeekAgenda): boolean => days.length === 0,

  dayStart(match: Event, timeZone: string): number {
    if (Event.hasConfirmedStartTime(match)) return LocalDay.startOfDay(match.startTime, timeZone)
    // The placeholder names a date in UTC, which west of Greenwich is still the evening before.
    const date = new Date(match.startTime)
    const noon = LocalDay.atHour(
      date.getUTCFullYear(),
      date.getUTCMonth() + 1,
      date.getUTCDate(),
      12,
      timeZone,
    )
    return LocalDay.startOfDay(noon, timeZone)
  },

  /** "Wed 28 Oct" */
  dayText: (match: Event, timeZone: string): string =>
    RenderText.day(WeekAgenda.dayStart(match, timeZone), timeZone),

  /** The days after the first of a match of several days. One that is over keeps its first day alone. */
  laterPlayDays(match: Event, timeZone: string): number[] {
    const { phase } = match.status
    const count = phase === 'scheduled' || Phase.isInPlay(phase) ? MatchLength.playDays(match) : 1
    if (count === 1) return []
    const first = WeekAgenda.dayStart(match, timeZone)
    return Array.from({ length: count - 1 }, (_, index) =>
      LocalDay.startOfLaterDay(first, index + 1, timeZone),
    )
  },

  /** Whether a row shows no time, and so goes last in its day. */
  isUntimed: (match: Event): boolean =>
    !Event.hasConfirmedStartTime(match) || match.status.phase === 'postponed',

  /** "Today", "Tomorrow" or "Wed 28 Oct" */
  dayTitle(start: number, now: number, timeZone: string): string {
    const days = RenderText.calendar(timeZone).daysBetween(now, start)
    if (days === 0) return 'Today'
    return days === 1 ? 'Tomorrow' : RenderText.day(start, timeZone)
  },

  dayAnchor: (start: number): string => `day:${Math.trunc(start / SECOND)}`,
  /** A match of several days has a row in each, so the day is part of the name. */
  rowAnchor: (dayId: string, matchId: string): string => `${dayId}|${matchId}`,

  /** The anchor of the first row at or after an instant; of its day where that row is the day's first. */
  scrollTarget({ days }: WeekAgenda, time: number, timeZone: string): string | undefined {
    const from = LocalDay.startOfDay(time, timeZone)
    for (const { start, events, id } of days) {
      if (start < from) continue
      const index = events.findIndex((match) => WeekAgenda.isUntimed(match) || match.startTime >= time)
      if (index >= 0) return index === 0 ? id : WeekAgenda.rowAnchor(id, events[index]!.id)
    }
    return undefined
  },

  filtered: (agenda: WeekAgenda, sport?: Sport): WeekAgenda =>
    sport === undefined ? agenda : keeping(agenda, (match) => match.sport === sport),

  leavingOut: (agenda: WeekAgenda, ids: ReadonlySet<string>): WeekAgenda =>
    ids.size === 0 ? agenda : keeping(agenda, ({ id }) => !ids.has(id)),

  /** Each day's competitions in the order of their first row, with their rows together. */
  groupedByLeague: ({ days }: WeekAgenda): WeekAgenda => ({
    days: days.map((day) => ({ ...day, events: byCompetition(day.events).flat() })),
  }),

  sports: ({ days }: WeekAgenda): Set<Sport> =>
    new Set(days.flatMap(({ events }) => events.map(({ sport }) => sport))),
}

/** Most of the matches that pages list are weeks away; the calendar is asked only about the others. */
function isNear(match: Event, today: number, end: number): boolean {
  const { startTime } = match
  return startTime > today - (MatchLength.playDays(match) + 1) * DAY && startTime < end + DAY
}

function inDisplayOrder(a: Event, b: Event): number {
  return Number(WeekAgenda.isUntimed(a)) - Number(WeekAgenda.isUntimed(b)) || byStart(a, b)
}

function keeping({ days }: WeekAgenda, isKept: (match: Event) => boolean): WeekAgenda {
  return {
    days: days
      .map((day) => ({ ...day, events: day.events.filter(isKept) }))
      .filter(({ events }) => events.length > 0),
  }
}
