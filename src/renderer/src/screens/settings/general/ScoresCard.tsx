/*
 * Lets the person choose between live scores and reminders alone, and explains both choices in the
 * rows that unfold below. The current choice is worked out from the settings, and a new one goes
 * over the bridge as a single flag.
 */
import { TrophyRegular } from '@fluentui/react-icons/svg/trophy'
import { AppSettings } from '../../../../../core/settings/AppSettings'
import { onboardingCopyFor } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { api, send } from '../../../app/bridge'
import { useCopyPlatform } from '../../../app/system/systemInfo'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { Pick } from '../controls/Pick'
import { useSettings } from '../controls/setSetting'

/** Whether Tallyfin shows scores at all. */
export function ScoresCard() {
  const settings = useSettings()
  const copy = onboardingCopyFor(useCopyPlatform())
  // Feeds both the select and the rows. The values have to match what AppSettings.scoresChoice
  // gives, or the select would have no option for the current choice.
  const choices = [
    { value: 'liveWithMe', label: copy.liveWithMe, line: copy.liveWithMeLine },
    { value: 'justRemindMe', label: copy.justRemindMe, line: copy.justRemindMeLine },
  ]
  // The flag says hidden, not shown: 'justRemindMe' sends true and 'liveWithMe' sends false.
  return (
    <SettingsExpander
      icon={<TrophyRegular />}
      title={copy.scoresTitle}
      description={copy.scoresSettingsCaption}
      control={(ids) => (
        <Pick
          ids={ids}
          value={AppSettings.scoresChoice(settings)}
          options={choices}
          onChange={(choice) => send(api.quick.setScoresHidden(choice === 'justRemindMe'))}
        />
      )}
    >
      {choices.map(({ value, label, line }) => (
        <SettingsExpanderItem key={value} title={label} description={line} />
      ))}
    </SettingsExpander>
  )
}
