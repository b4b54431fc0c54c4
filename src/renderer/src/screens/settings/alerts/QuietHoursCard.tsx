/*
 * Shows the card for quiet hours, with the main switch on the card itself and the times inside.
 * Switch and times are fields of one setting, written through change, while the last row is a
 * setting of its own.
 */
import { ClockRegular } from '@fluentui/react-icons/svg/clock'
import type { QuietHours } from '../../../../../core/settings/QuietHours'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { setSetting, useSettings } from '../controls/setSetting'
import { settingSwitch } from '../controls/settingSwitch'
import { TimePick } from '../controls/TimePick'

/**
 * Takes one touched field at a time, so that moving the start, for example, doesn't send the end
 * along with it.
 */
const change = (touched: Partial<QuietHours>) => setSetting('quietHours', touched)

export function QuietHoursCard() {
  // Nothing here compares the two times, so an end that is earlier than the start is passed on as
  // it was chosen.
  const { enabled, startMinutes, endMinutes } = useSettings().quietHours
  // Turning quiet hours off only disables the rows. The times stay stored and visible, and are
  // there again when the switch goes back on.
  const disabled = !enabled
  return (
    <SettingsExpander
      icon={<ClockRegular />}
      title={SettingsCopy.quietHours}
      description={SettingsCopy.silenceDuringQuietHours}
      control={(ids) => (
        <SettingsSwitch {...ids} checked={enabled} onChange={(isOn) => change({ enabled: isOn })} />
      )}
    >
      <SettingsExpanderItem
        title={SettingsCopy.from}
        disabled={disabled}
        control={(ids) => (
          <TimePick
            ids={ids}
            minute={startMinutes}
            disabled={disabled}
            onChange={(minute) => change({ startMinutes: minute })}
          />
        )}
      />
      <SettingsExpanderItem
        title={SettingsCopy.to}
        disabled={disabled}
        control={(ids) => (
          <TimePick
            ids={ids}
            minute={endMinutes}
            disabled={disabled}
            onChange={(minute) => change({ endMinutes: minute })}
          />
        )}
      />
      <SettingsExpanderItem
        title={SettingsCopy.allowAtStart}
        disabled={disabled}
        control={settingSwitch('allowAtStartInQuietHours', disabled)}
      />
    </SettingsExpander>
  )
}
