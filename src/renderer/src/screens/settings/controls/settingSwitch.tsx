/*
 * Builds the switch of a settings card from nothing but the name of a boolean setting: the
 * position comes from the snapshot, and a turn goes out through setSetting.
 */
import type { AppSettings } from '../../../../../core/settings/AppSettings'
import type { SettingValues } from '../../../../../shared/RemoteApi'
import type { CardControl, CardIds } from '../../../components/settings/CardWords'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { setSetting, useSettings } from './setSetting'

/** The settings that are on or off. */
type FlagName = {
  /**
   * A name whose value is not a boolean becomes never and drops out of the union, so such a name
   * does not compile.
   */
  [Name in keyof SettingValues]: SettingValues[Name] extends boolean ? Name : never
}[keyof SettingValues & keyof AppSettings]

/** A card's switch for one setting. */
export function settingSwitch(name: FlagName, disabled?: boolean): CardControl {
  // The hook has to live in a component, as this function is called in the middle of other
  // components' drawing.
  return (ids) => <StoredSwitch {...ids} name={name} disabled={disabled} />
}

function StoredSwitch({ name, ...props }: CardIds & { name: FlagName; disabled?: boolean | undefined }) {
  const settings = useSettings()
  return <SettingsSwitch {...props} checked={settings[name]} onChange={(on) => setSetting(name, on)} />
}
