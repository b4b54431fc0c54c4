import { calendarOf } from '../time/ZoneCalendar'

interface Settings {
  readonly timeZoneId?: string
}

/** The zone that every local time is shown and planned in. */
export function settingsTimeZone(settings: Settings, systemZone: () => string): string {
  return chosenTimeZone(settings) ?? systemZone()
}

/** The zone that the person chose, unless this system's database lacks it. */
export function chosenTimeZone({ timeZoneId }: Settings): string | undefined {
  if (timeZoneId === undefined) return undefined
  try {
    calendarOf(timeZoneId)
    return timeZoneId
  } catch {
    return undefined
  }
}

export function intlSystemTimeZone(): string {
  return new Intl.DateTimeFormat().resolvedOptions().timeZone
}
