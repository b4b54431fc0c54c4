import { utc } from '../time/iso'
import { instantOfWall } from '../time/LocalDay'
import { calendarOf } from '../time/ZoneCalendar'

interface WallTime {
  hour: number
  minute: number
  /** 1 Sunday to 7 Saturday. */
  weekday?: number
}

export const ZonedCalendar = {
  /** The first instant after the given one at which the zone's wall clock shows the time. */
  nextDate(after: number, { hour, minute, weekday }: WallTime, timeZone: string): number | undefined {
    const { year, month, day } = calendarOf(timeZone).parts(after)
    for (let days = 0; days < 16; days++) {
      const wall = utc(year, month, day + days, hour, minute)
      if (weekday !== undefined && new Date(wall).getUTCDay() + 1 !== weekday) continue
      const instant = instantOfWall(timeZone, wall)
      if (instant > after) return instant
    }
    return undefined
  },
}
