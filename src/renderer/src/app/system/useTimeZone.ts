import { settingsTimeZone } from '../../../../core/settings/settingsTimeZone'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { useSnapshot } from '../snapshot/useSnapshot'
import { useSystem } from './systemInfo'

/** The zone of every local time: the one that the person chose, or the system's. */
export function useTimeZone(): string {
  const { timeZone } = useSystem()
  return useSnapshot((snapshot) => zoneOf(snapshot, timeZone))
}

export function zoneOf({ settings }: Pick<AppSnapshot, 'settings'>, systemTimeZone: string): string {
  return settingsTimeZone(settings, () => systemTimeZone)
}
