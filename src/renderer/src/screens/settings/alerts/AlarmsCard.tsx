/*
 * Shows the card for match alarms: a switch for keeping the computer awake and a choice of where
 * the stream opens. The current place is read from the settings, and a new one goes back through
 * setSetting, so the card keeps no state of its own.
 */
import { AlertUrgentRegular } from '@fluentui/react-icons/svg/alert-urgent'
import { AlarmStreamOpening, allAlarmStreamOpening } from '../../../../../core/settings/AlarmStreamOpening'
import { settingsCopyFor } from '../../../../../core/ui/settings/SettingsCopy'
import { useCopyPlatform } from '../../../app/system/systemInfo'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { Pick } from '../controls/Pick'
import { setSetting, useSettings } from '../controls/setSetting'
import { settingSwitch } from '../controls/settingSwitch'

/**
 * Made once as the module loads, since the choices and their titles depend on neither the settings
 * nor the platform. The words in the card do depend on the platform, so they are looked up in the
 * render.
 */
const places = allAlarmStreamOpening.map((value) => ({ value, label: AlarmStreamOpening.title(value) }))

export function AlarmsCard() {
  const { alarmOpensStream } = useSettings()
  const copy = settingsCopyFor(useCopyPlatform())
  return (
    <SettingsExpander icon={<AlertUrgentRegular />} title={copy.alarms} description={copy.keepAwakeCaption}>
      <SettingsExpanderItem title={copy.keepAwakeForAlarms} control={settingSwitch('keepAwakeForAlarms')} />
      <SettingsExpanderItem
        title={copy.openStreamAtKickOff}
        control={(ids) => (
          <Pick
            ids={ids}
            value={alarmOpensStream}
            options={places}
            onChange={(place) => setSetting('alarmOpensStream', place)}
          />
        )}
      />
    </SettingsExpander>
  )
}
