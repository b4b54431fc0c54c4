/*
 * Shows the card for the two digests, each with a time and a switch, and the weekly one with a day
 * as well. All values come from the digests setting, and each control writes its own field through
 * change. The summary under the title is made from the same values, so it follows every change
 * that the settings take.
 */
import { CalendarClockRegular } from '@fluentui/react-icons/svg/calendar-clock'
import { AppSettings } from '../../../../../core/settings/AppSettings'
import type { DigestSettings } from '../../../../../core/settings/DigestSettings'
import { DigestSettingsText } from '../../../../../core/ui/settings/DigestSettingsText'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { Pick } from '../controls/Pick'
import { setSetting, useSettings } from '../controls/setSetting'
import { TimePick, useClockStyle } from '../controls/TimePick'

/**
 * Days count from 1, not from 0 as the array does: the first name has the value 1, the second 2.
 * The stored weeklyDay must be on the same scale, or the wrong day is shown.
 */
const days = DigestSettingsText.dayNames.map((label, index) => ({ value: index + 1, label }))

/**
 * Each control passes only the field it touched, such as weeklyDay alone, so it can't write back
 * an older value of its neighbours.
 */
const change = (touched: Partial<DigestSettings>) => setSetting('digests', touched)

/** The weekly plan and the overnight results. */
export function DigestsCard() {
  const settings = useSettings()
  const { digests } = settings
  // Hidden scores shut the whole overnight row and put a note under it, but leave the stored
  // overnightEnabled and its time as they are. They show again as before once scores do. The
  // weekly plan is not affected.
  const hidesScores = AppSettings.hidesScores(settings)
  // The clock style in the description comes from a hook, so it must be called on every render and
  // can't move into a condition or a control's callback. A time can be picked only while its
  // digest is on, and the overnight one also needs scores to be shown.
  return (
    <SettingsExpander
      icon={<CalendarClockRegular />}
      title={SettingsCopy.digests}
      description={DigestSettingsText.summary(digests, useClockStyle())}
    >
      <SettingsExpanderItem
        title={SettingsCopy.weeklyPlan}
        control={(ids) => (
          <>
            <Pick
              ids={ids}
              label={SettingsCopy.weeklyPlanDay}
              value={digests.weeklyDay}
              options={days}
              disabled={!digests.weeklyEnabled}
              onChange={(weeklyDay) => change({ weeklyDay })}
            />
            <TimePick
              ids={ids}
              label={SettingsCopy.weeklyPlanTime}
              minute={digests.weeklyMinute}
              disabled={!digests.weeklyEnabled}
              onChange={(weeklyMinute) => change({ weeklyMinute })}
            />
            <SettingsSwitch
              {...ids}
              checked={digests.weeklyEnabled}
              onChange={(weeklyEnabled) => change({ weeklyEnabled })}
            />
          </>
        )}
      />
      <SettingsExpanderItem
        title={SettingsCopy.overnightResultsAt}
        description={hidesScores ? SettingsCopy.overnightHiddenNote : undefined}
        disabled={hidesScores}
        control={(ids) => (
          <>
            <TimePick
              ids={ids}
              label={SettingsCopy.overnightResultsTime}
              minute={digests.overnightMinute}
              disabled={hidesScores || !digests.overnightEnabled}
              onChange={(overnightMinute) => change({ overnightMinute })}
            />
            <SettingsSwitch
              {...ids}
              checked={digests.overnightEnabled}
              disabled={hidesScores}
              onChange={(overnightEnabled) => change({ overnightEnabled })}
            />
          </>
        )}
      />
    </SettingsExpander>
  )
}
