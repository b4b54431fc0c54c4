/*
 * Puts together all the alert settings, from levels and reminders to quiet hours. The served
 * sports are put in order once, and both the level rows and the sport cards use that list, so the
 * two agree. Two cards come and go with the settings: the note about hidden scores and the button
 * that ends the mutes of matches.
 */
import { AlertRegular } from '@fluentui/react-icons/svg/alert'
import { AlertSnoozeRegular } from '@fluentui/react-icons/svg/alert-snooze'
import { TimerRegular } from '@fluentui/react-icons/svg/timer'
import { AppSettings } from '../../../../../core/settings/AppSettings'
import { SportOrder } from '../../../../../core/shell/SportOrder'
import { OnboardingCopy } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { settingsCopyFor } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { useCopyPlatform } from '../../../app/system/systemInfo'
import { SettingsCard } from '../../../components/settings/SettingsCard'
import { useSettings } from '../controls/setSetting'
import { settingSwitch } from '../controls/settingSwitch'
import { type ServedSport, useServedSports } from '../controls/useServedSports'
import { AlarmsCard } from './AlarmsCard'
import { AlertLevels } from './AlertLevels'
import { DigestsCard } from './DigestsCard'
import { QuietHoursCard } from './QuietHoursCard'
import { RemindersCard } from './RemindersCard'
import { SportCard } from './SportCard'

/** How loudly Tallyfin speaks up, and when. */
export function AlertsGroup() {
  const settings = useSettings()
  const platform = useCopyPlatform()
  const copy = settingsCopyFor(platform)
  const sports = favouritesFirst(useServedSports(), settings)
  // Counts the entries, whatever time each one holds. The test below is against zero because React
  // would print a bare 0 if the number itself stood before the &&.
  const mutes = Object.keys(settings.mutedUntil).length
  return (
    <>
      <AlertLevels sports={sports} />
      {AppSettings.hidesScores(settings) && (
        <SettingsCard icon={<AlertSnoozeRegular />} title={OnboardingCopy.kindsHiddenNote} />
      )}
      <RemindersCard />
      <AlarmsCard />
      <DigestsCard />
      {sports.map((sport) => (
        <SportCard key={sport.sport} {...sport} />
      ))}
      <QuietHoursCard />
      <SettingsCard
        icon={<TimerRegular />}
        title={copy.timeSensitive}
        description={platform === 'windows' ? copy.timeSensitiveLine : undefined}
        control={settingSwitch('timeSensitive')}
      />
      {mutes > 0 && (
        <SettingsCard
          icon={<AlertRegular />}
          title={copy.unmuteAll(mutes)}
          onClick={() => send(api.settings.unmuteAllMatches())}
        />
      )}
    </>
  )
}

/**
 * SportOrder works on sport keys alone, so the sports are reduced to keys, ordered, and then
 * looked up again to get their names back. With tennis and golf served and golf put first, the
 * keys come back as golf, tennis and the full entries follow in that order. Each key that comes
 * back must be one of those passed in, or the lookup gives undefined and the cards throw on it.
 */
function favouritesFirst(sports: readonly ServedSport[], { favouriteSports }: AppSettings): ServedSport[] {
  const served = sports.map(({ sport }) => sport)
  return SportOrder.ordered(served, favouriteSports).map((key) => sports.find(({ sport }) => sport === key)!)
}
