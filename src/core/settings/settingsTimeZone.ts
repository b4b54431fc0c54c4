import { calendarOf } from '../time/ZoneCalendar'
import { zoneName } from '../time/zoneName'

interface Settings {
  readonly timeZoneId?: string
}

/** The zone that every local time is shown and planned in. */
export function settingsTimeZone(settings: Settings, systemZone: () => string): string {
  return chosenTimeZone(settings) ?? systemZone()
}

/** The zone that the person chose, unless this system's database lacks it. */
export function chosenTimeZone({ timeZoneId }: Settings): string | undefined {
  return timeZoneId !== undefined && isKnown(timeZoneId) ? timeZoneId : undefined
}

/** A system may name none, or one that no calendar takes. */
export function intlSystemTimeZone(): string {
  const { timeZone } = new Intl.DateTimeFormat().resolvedOptions() as { timeZone?: string }
  return timeZone !== undefined && isKnown(timeZone) ? zoneName(timeZone) : 'UTC'
}

function isKnown(timeZone: string): boolean {
  try {
    return calendarOf(timeZone) !== undefined
  } catch {
    return false
  }
}
