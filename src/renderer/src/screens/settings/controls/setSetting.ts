/*
 * Reads the stored settings out of the snapshot and sends changes through the bridge one name at a
 * time, with no local copy in between.
 */
import type { AppSettings } from '../../../../../core/settings/AppSettings'
import type { RemoteApi, SettingValues } from '../../../../../shared/RemoteApi'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'

/** The stored settings. What a control changes shows with the next snapshot. */
export function useSettings(): AppSettings {
  return useSnapshot(({ settings }) => settings)
}

export function setSetting<Name extends keyof SettingValues>(name: Name, value: SettingValues[Name]): void {
  // Inside a generic function TypeScript cannot match the pair to one of the allowed pairs, so it
  // is cast; the signature has already tied the value's type to the name.
  const change = [name, value] as Parameters<RemoteApi['settings']['set']>
  send(api.settings.set(...change))
}
