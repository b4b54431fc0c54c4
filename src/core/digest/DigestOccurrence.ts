import type { AppSettings } from '../settings/AppSettings'
import { QuietHoursShift } from '../settings/QuietHoursShift'
import { LocalDay } from '../time/LocalDay'
import { calendarOf } from '../time/ZoneCalendar'
import { DigestComposer } from './DigestComposer'

export type DigestKind = 'week' | 'overnight'

/** One day's digest. */
export interface DigestOccurrence {
  identifier: string
  /** What the words count from: the time that the person chose, or that of a digest given late. */
  from: number
  /** When it is shown: the same, or the end of the quiet hours that it falls in. */
  fireDate: number
}

interface Told {
  wasShown: (identifier: string) => boolean
  /** Whether nobody was there to show the digest at its time. It can be shown from `chance` on. */
  wasMissed: (identifier: string, fireDate: number, chance: number) => boolean
}

export const DigestOccurrence = {
  /** The next one, or today's once more if it was missed. */
  next(
    kind: DigestKind,
    { digests, quietHours }: Pick<AppSettings, 'digests' | 'quietHours'>,
    now: number,
    timeZone: string,
    { wasShown, wasMissed }: Told,
  ): DigestOccurrence | undefined {
    if (!(kind === 'week' ? digests.weeklyEnabled : digests.overnightEnabled)) return undefined
    const chance = QuietHoursShift.end(quietHours, now, timeZone)
    // From one period back: quiet hours may still hold a digest whose chosen time has passed.
    let nominal = LocalDay.addDays(now, kind === 'week' ? -7 : -1, timeZone)
    for (let tries = 0; tries < 3; tries++) {
      nominal =
        kind === 'week'
          ? DigestComposer.nextFireDate(digests.weeklyDay, digests.weeklyMinute, nominal, timeZone)
          : DigestComposer.nextDaily(digests.overnightMinute, nominal, timeZone)
      const fireDate = QuietHoursShift.end(quietHours, nominal, timeZone)
      const identifier = identifierOf(kind, nominal, timeZone)
      if (wasShown(identifier)) continue
      if (fireDate > now) return { identifier, from: nominal, fireDate }
      const isToday = LocalDay.startOfDay(fireDate, timeZone) === LocalDay.startOfDay(chance, timeZone)
      if (isToday && wasMissed(identifier, fireDate, chance))
        return { identifier, from: chance, fireDate: chance }
    }
    return undefined
  },
}

/** "digest:week:2026-10-19" */
function identifierOf(kind: DigestKind, nominal: number, timeZone: string): string {
  const { year, month, day } = calendarOf(timeZone).parts(nominal)
  const padded = (value: number, length: number) => String(value).padStart(length, '0')
  return `digest:${kind}:${padded(year, 4)}-${padded(month, 2)}-${padded(day, 2)}`
}
