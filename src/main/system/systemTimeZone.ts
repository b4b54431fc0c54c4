import { intlSystemTimeZone } from '../../core/settings/settingsTimeZone'

/** The zone's name in the time-zone database. */
export function systemTimeZone(): string {
  // A running process goes on with the zone it started in; touching TZ makes it look again.
  if (process.env.TZ === undefined) delete process.env.TZ
  return intlSystemTimeZone()
}

/** Differs too when the clocks change, or the zone's rules do. */
export function readTimeZone(): string {
  return `${systemTimeZone()}|${-new Date().getTimezoneOffset()}`
}
