import { boolCodec, codecApi, intCodec, struct, type TypeOf, withDefault } from '../json/codec'
import { calendarOf } from '../time/ZoneCalendar'
import { intlSystemTimeZone } from './settingsTimeZone'

const hours = codecApi(
  struct({
    enabled: withDefault(boolCodec, () => false),
    /** Minutes after local midnight. */
    startMinutes: withDefault(intCodec, () => 1380),
    endMinutes: withDefault(intCodec, () => 420),
  }),
)

/** The hours of each day in which the person isn't disturbed. They may run past midnight. */
export type QuietHours = TypeOf<typeof hours>

export const QuietHours = {
  ...hours,
  make: (): QuietHours => hours.decodeOrThrow({}),

  /** The start minute is quiet, the end minute is not; equal times mean no quiet hours. */
  contains({ enabled, startMinutes, endMinutes }: QuietHours, instant: number, timeZone?: string): boolean {
    if (!enabled || startMinutes === endMinutes) return false
    const minute = minuteOfDay(instant, timeZone)
    const hasBegun = minute >= startMinutes
    const isBeforeEnd = minute < endMinutes
    return startMinutes < endMinutes ? hasBegun && isBeforeEnd : hasBegun || isBeforeEnd
  },
}

/** What the wall clock shows, in the system's zone unless another is given. */
export function minuteOfDay(instant: number, timeZone: string = intlSystemTimeZone()): number {
  const { hour, minute } = calendarOf(timeZone).parts(instant)
  return hour * 60 + minute
}
