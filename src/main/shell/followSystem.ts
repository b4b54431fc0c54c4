import { screen } from 'electron'
import type { SystemInfo } from '../../shared/SystemInfo'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { SystemInfoSource } from '../system/SystemInfoSource'

interface Parts {
  readonly system: Pick<SystemInfoSource, 'info' | 'onChange'>
  readonly environment: Pick<AppEnvironment, 'systemTimeZoneChanged' | 'systemLookChanged'>
  /** Hears of every change before the core does. */
  readonly tellWindows: (info: SystemInfo) => void
}

/** Tells of changes of the system's looks, place and displays. Gives back the function that ends it. */
export function followSystem({ system, environment, tellWindows }: Parts): () => void {
  let last = system.info
  const forgetSystem = system.onChange((info) => {
    const { timeZone, reducedMotion } = last
    last = info
    tellWindows(info)
    if (info.timeZone !== timeZone) environment.systemTimeZoneChanged()
    if (info.reducedMotion !== reducedMotion) environment.systemLookChanged()
  })
  const displaysChanged = () => environment.systemLookChanged()
  screen.on('display-added', displaysChanged)
  screen.on('display-removed', displaysChanged)
  return () => {
    forgetSystem()
    screen.off('display-added', displaysChanged)
    screen.off('display-removed', displaysChanged)
  }
}
