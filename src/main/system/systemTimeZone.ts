import { app } from 'electron'
import { intlSystemTimeZone } from '../../core/settings/settingsTimeZone'
import { loadForeignFunctions } from './foreignFunctions'
import { WindowsTimeZone } from './WindowsTimeZone'

let windowsZone: WindowsTimeZone | undefined

/** The zone's name in the time-zone database. */
export function systemTimeZone(): string {
  // A running process goes on with the zone it started in; touching TZ makes it look again.
  if (process.env.TZ === undefined) {
    // On Windows it doesn't look, but goes on with the zone that TZ named last.
    const changed = process.platform === 'win32' ? changedWindowsZone() : undefined
    if (changed) process.env.TZ = changed
    delete process.env.TZ
  }
  return intlSystemTimeZone()
}

function changedWindowsZone(): string | undefined {
  try {
    windowsZone ??= new WindowsTimeZone(loadForeignFunctions())
    return windowsZone.lookForChange(app.getLocaleCountryCode())
  } catch {
    return undefined
  }
}

/** Differs too when the clocks change, or the zone's rules do. */
export function readTimeZone(): string {
  return `${systemTimeZone()}|${-new Date().getTimezoneOffset()}`
}
