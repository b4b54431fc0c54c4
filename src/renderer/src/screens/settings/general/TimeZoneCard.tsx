/*
 * Lets the person pick a time zone or follow the system's, whose current zone is named in the
 * first option. The choice is stored through setSetting, and the system's choice is sent as null.
 */
import { GlobeRegular } from '@fluentui/react-icons/svg/globe'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { knownTimeZones } from '../../../app/system/knownTimeZones'
import { useSystem } from '../../../app/system/systemInfo'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import { Pick } from '../controls/Pick'
import { setSetting, useSettings } from '../controls/setSetting'

/** What a select has for no value. */
const system = ''

export function TimeZoneCard() {
  const { timeZone } = useSystem()
  const { timeZoneId = system } = useSettings()
  const known = knownTimeZones()
  // A stored zone that this computer does not list is added ahead of the known ones, or the select
  // would have no option for its own value.
  const isForeign = timeZoneId !== system && !known.includes(timeZoneId)
  const options = [
    { value: system, label: SettingsCopy.system(timeZone) },
    ...[...(isForeign ? [timeZoneId] : []), ...known].map((zone) => ({ value: zone, label: zone })),
  ]
  return (
    <SettingsCard
      icon={<GlobeRegular />}
      title={SettingsCopy.timeZone}
      control={(ids) => (
        <Pick
          ids={ids}
          value={timeZoneId}
          options={options}
          onChange={(zone) => setSetting('timeZoneId', zone === system ? null : zone)}
        />
      )}
    />
  )
}
