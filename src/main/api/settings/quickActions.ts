/*
 * Writes the quick switches into the settings store, each time by assigning a whole new settings
 * object. Values are taken as they come, so callers check them first.
 */
import { copyOf } from '../../../core/base/values'
import { AlertPause } from '../../../core/settings/AlertPause'
import { settingsTimeZone } from '../../../core/settings/settingsTimeZone'
import type { PauseLength } from '../../../shared/RemoteApi'
import type { AppEnvironment } from '../../environment/AppEnvironment'

/** The switches that the tray, the flyout and the score bar share. */
export function quickActions(env: Pick<AppEnvironment, 'settingsStore' | 'system' | 'now'>) {
  const { settingsStore } = env
  return {
    pauseAlerts(length: PauseLength): void {
      // AlertPause changes the object it is given, so it gets a copy, and the store sees one
      // finished change at the end.
      const settings = copyOf(settingsStore.settings)
      if (length === 'off') {
        AlertPause.resume(settings)
      } else {
        // The zone decides when 'tomorrow' begins.
        const timeZone = settingsTimeZone(settings, () => env.system.timeZone)
        AlertPause.pause(settings, AlertPause.end(length, env.now(), timeZone))
      }
      settingsStore.settings = settings
    },
    setScoresHidden(spoilerMode: boolean): void {
      settingsStore.settings = { ...settingsStore.settings, spoilerMode }
    },
    setScoreBarEnabled(islandEnabled: boolean): void {
      settingsStore.settings = { ...settingsStore.settings, islandEnabled }
    },
  }
}
