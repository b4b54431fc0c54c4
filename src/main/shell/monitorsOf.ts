import type { SystemMonitors } from '../../core/desktop/SystemMonitors'
import type { DesktopSystemMonitors } from '../system/monitors/DesktopSystemMonitors'
import type { SystemInfoSource } from '../system/SystemInfoSource'
import type { ToastNotifier } from '../toast/ToastNotifier'

interface Parts {
  readonly monitors: DesktopSystemMonitors
  readonly notifier: Pick<ToastNotifier, 'wake'>
  readonly system: Pick<SystemInfoSource, 'refresh'>
}

/** The monitors as the core hears them, which is after everybody whose word it relies on. */
export function monitorsOf({ monitors, notifier, system }: Parts): SystemMonitors {
  const core: SystemMonitors = {
    get isOnline() {
      return monitors.isOnline
    },
    start: () => monitors.start(),
    stop: () => monitors.stop(),
  }
  monitors.onOnlineChange = (isOnline) => core.onOnlineChange?.(isOnline)
  monitors.onWillSleep = () => core.onWillSleep?.()
  monitors.onDidWake = () => {
    // What came due in the night is shown or given up before the engine plans anew.
    notifier.wake()
    system.refresh()
    core.onDidWake?.()
  }
  monitors.onTimeZoneChange = () => {
    system.refresh()
    core.onTimeZoneChange?.()
  }
  monitors.onUnlock = () => system.refresh()
  return core
}
