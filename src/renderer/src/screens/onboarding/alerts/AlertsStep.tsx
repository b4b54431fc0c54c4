/*
 * Lays out the settings for the score bar, the reminder, notifications, scores, usage data and the
 * start at sign-in. Values are read from the snapshot and changes go out over the bridge, so a
 * control shows a new value when the snapshot has it. One level, the loudest among the follows and
 * settings, decides what several sections say and whether the reminder appears.
 */
import { AlertLevel } from '../../../../../core/model/AlertLevel'
import { ReminderLead } from '../../../../../core/model/ReminderLead'
import { ReminderMenuModel } from '../../../../../core/reminders/ReminderMenuModel'
import { AppSettings } from '../../../../../core/settings/AppSettings'
import { OnboardingCopy, onboardingCopyFor } from '../../../../../core/ui/onboarding/OnboardingCopy'
import { OnboardingRules } from '../../../../../core/ui/onboarding/OnboardingRules'
import { api, send } from '../../../app/bridge'
import { useSnapshot } from '../../../app/snapshot/useSnapshot'
import { platformRows } from '../../../app/system/platformRows'
import { useCopyPlatform, useSystem } from '../../../app/system/systemInfo'
import { SettingsCard, SettingsStack } from '../../../components/settings/SettingsCard'
import { SettingsSwitch } from '../../../components/settings/SettingsSwitch'
import { ChoiceGroup } from '../ChoiceGroup'
import { StepHeading } from '../StepHeading'
import styles from './AlertsStep.module.css'
import { BarChoices } from './BarChoices'
import { Notifications } from './Notifications'
import { Section } from './Section'
import { StartAtSignIn } from './StartAtSignIn'

/** The settings that matter most, each in force as soon as it is chosen. */
export function AlertsStep() {
  const copy = onboardingCopyFor(useCopyPlatform())
  // Where the system's rows say that the score bar needs XWayland, its choices are left out
  // altogether.
  const { scoreBarNeedsXWayland } = platformRows(useSystem())
  const settings = useSnapshot((snapshot) => snapshot.settings)
  // The choice is derived from the settings as a whole, and the notifications' words depend on it
  // as well as the two choices below.
  const scores = AppSettings.scoresChoice(settings)
  // Taken over the follows too, not from the default level alone, so a followed team with a louder
  // level of its own can bring the reminder section in.
  const level = useSnapshot((snapshot) => OnboardingRules.loudestLevel(snapshot.follows, snapshot.settings))
  return (
    <>
      <StepHeading title={copy.alertsTitle} line={copy.alertsLine} />
      {!scoreBarNeedsXWayland && <BarChoices level={level} />}
      {AlertLevel.keepsReminders(level) && <Reminder rule={settings.defaultReminderRule} />}
      <Notifications scores={scores} level={level} />
      <Section title={copy.scoresTitle}>
        {(titleId) => (
          <ChoiceGroup
            labelledBy={titleId}
            choices={[
              { value: 'liveWithMe', name: copy.liveWithMe, line: copy.liveWithMeLine },
              { value: 'justRemindMe', name: copy.justRemindMe, line: copy.justRemindMeLine },
            ]}
            value={scores}
            onChoose={(choice) => send(api.onboarding.setScores(choice))}
          />
        )}
      </Section>
      <div className={styles.cards}>
        <SettingsStack>
          <SettingsCard
            title={copy.shareUsageTitle}
            description={copy.shareUsageLine}
            control={(ids) => (
              <SettingsSwitch
                {...ids}
                checked={settings.shareUsageData}
                onChange={(isOn) => send(api.onboarding.setShareUsageData(isOn))}
              />
            )}
          />
          <StartAtSignIn />
        </SettingsStack>
      </div>
      <p className={styles.tray}>{copy.trayLine}</p>
    </>
  )
}

/**
 * The choices carry text as their values, so the minutes are turned into a string here and back
 * into a number when chosen: a lead of 15 minutes becomes '15' and is sent as { minutes: 15 }. The
 * ticked value must be made in the same way, or it would match no choice.
 */
const leads = ReminderLead.presets.map((lead) => ({
  value: String(lead.minutes),
  name: ReminderMenuModel.words(lead),
}))

function Reminder({ rule }: { rule: AppSettings['defaultReminderRule'] }) {
  const { reminderTitle, severalLeadsNote } = OnboardingCopy
  // May be undefined, in which case nothing is ticked. A rule with several leads also gets a note,
  // since one tick can't tell of them all.
  const chosen = OnboardingRules.defaultLead(rule)
  return (
    <Section title={reminderTitle} note={OnboardingRules.hasSeveralLeads(rule) && severalLeadsNote}>
      {(titleId) => (
        <ChoiceGroup
          labelledBy={titleId}
          choices={leads}
          value={chosen && String(chosen.minutes)}
          onChoose={(minutes) => send(api.onboarding.setDefaultReminder({ minutes: Number(minutes) }))}
          // A stored half hour ticks the nearest choice, which isn't the rule yet.
          takesTicked
          inline
        />
      )}
    </Section>
  )
}
