/*
 * Shows the default reminders as a group of preset checkboxes and one custom lead in a select.
 * Both are read from the same rule and sent back over the bridge, the presets as a toggle and the
 * custom lead as a value. The ticks change only when the new rule comes back through the settings.
 */
import { Checkbox } from '@fluentui/react-components'
import { AlertRegular } from '@fluentui/react-icons/svg/alert'
import { ReminderLead } from '../../../../../core/model/ReminderLead'
import { ReminderRule } from '../../../../../core/model/ReminderRule'
import { ReminderMenuModel } from '../../../../../core/reminders/ReminderMenuModel'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { api, send } from '../../../app/bridge'
import { SettingsExpander, SettingsExpanderItem } from '../../../components/settings/SettingsExpander'
import { Pick } from '../controls/Pick'
import { useSettings } from '../controls/setSetting'
import styles from './RemindersCard.module.css'

/** What a select has for no lead. */
const none = -1

/** The reminders of every follow that has none of its own. */
export function RemindersCard() {
  const { defaultReminderRule: rule } = useSettings()
  const leads = ReminderRule.effectiveLeads(rule)
  const custom = ReminderMenuModel.customMinutes(rule)
  // Compared by minutes, since the rule gives a number and not one of the offered leads. Without a
  // custom lead this is false too, which is why undefined is tested on its own below.
  const isOffered = ReminderLead.customChoices.some(({ minutes }) => minutes === custom)
  // A settings file may hold any other.
  const foreign = custom === undefined || isOffered ? [] : [ReminderLead.make(custom)]
  // A stored lead that is not among the choices still needs an option, or the select could not
  // show it. If 7 were stored and not offered, it would come first but hidden: visible as the
  // current value, absent from the list, and gone once another is picked. The test for hidden goes
  // by identity, which holds because the same object is in both arrays.
  const customLeads = [...foreign, ...ReminderLead.customChoices].map((lead) => ({
    value: lead.minutes,
    label: words(lead),
    hidden: foreign.includes(lead),
  }))
  // No custom lead is undefined in the rule, -1 in the select and null when sent. The -1 must not
  // reach the bridge, so it is turned back in onChange.
  return (
    <SettingsExpander
      icon={<AlertRegular />}
      title={SettingsCopy.reminders}
      description={SettingsCopy.remindersFooter}
    >
      <SettingsExpanderItem
        title={SettingsCopy.defaultReminder}
        control={({ titleId }) => (
          // biome-ignore lint/a11y/useSemanticElements: a fieldset brings a form's looks.
          <div className={styles.presets} role="group" aria-labelledby={titleId}>
            {ReminderLead.presets.map((preset) => (
              <Checkbox
                key={preset.minutes}
                label={words(preset)}
                checked={leads.some((lead) => ReminderLead.equals(lead, preset))}
                onChange={() => send(api.settings.toggleReminderPreset(preset.minutes))}
              />
            ))}
          </div>
        )}
      />
      <SettingsExpanderItem
        title={SettingsCopy.customReminder}
        control={(ids) => (
          <Pick
            ids={ids}
            value={custom ?? none}
            options={[{ value: none, label: SettingsCopy.none }, ...customLeads]}
            onChange={(minutes) => send(api.settings.chooseCustomReminder(minutes === none ? null : minutes))}
          />
        )}
      />
    </SettingsExpander>
  )
}

/**
 * A lead of zero minutes has its own words, because the phrase for a time before the match makes
 * no sense for it.
 */
function words(lead: ReminderLead): string {
  return lead.minutes === 0 ? SettingsCopy.atStart : SettingsCopy.before(ReminderMenuModel.words(lead))
}
