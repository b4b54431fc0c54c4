import { MenuDivider } from '@fluentui/react-components'
import { AlarmMenuModel } from '../../../../core/alarm/AlarmMenuModel'
import { ReminderLead } from '../../../../core/model/ReminderLead'
import { ReminderRule } from '../../../../core/model/ReminderRule'
import { ReminderMenuModel } from '../../../../core/reminders/ReminderMenuModel'
import { SoundMenu } from '../../../../core/ui/alerts/SoundMenu'
import { CheckItem } from './CheckItem'
import { MenuCopy } from './MenuCopy'
import { SubMenu } from './SubMenu'

export interface ReminderMenuProps {
  /** The match's own; without one it inherits. */
  rule?: ReminderRule | undefined
  inherited: ReminderRule
  /** Offers the way back to the inherited rule. */
  allowsInherit: boolean
  /** The inherited rule is a follow's, not the default one. */
  fromFollows?: boolean
  /** The way back also ends a mute, so it can be taken though it is ticked. */
  isMuted?: boolean
  /** Without a rule the match inherits again. */
  onSet: (rule?: ReminderRule) => void
  /** Offers the sound of the reminders. */
  sounds?: boolean
}

/** When a match reminds. A first choice starts from what the match inherits. */
export function ReminderMenuItems(props: ReminderMenuProps) {
  const { rule, inherited, allowsInherit, fromFollows = false, isMuted, onSet, sounds = false } = props
  const inEffect = rule ?? inherited
  const leads = ReminderRule.effectiveLeads(inEffect)
  const customMinutes = ReminderMenuModel.customMinutes(inEffect)
  const setLeads = (next: ReminderRule) => {
    if (!ReminderMenuModel.sameLeads(next, inEffect)) onSet(next)
  }
  const turnOff = () => {
    const isBare = rule && ReminderRule.normalised(rule).leads.length === 0
    if (!isBare) onSet(ReminderMenuModel.turningOff(rule))
  }
  return (
    <>
      {allowsInherit && (
        <CheckItem isTicked={!rule} onClick={() => (rule || isMuted) && onSet()}>
          {ReminderMenuModel.inheritTitle(inherited, fromFollows)}
        </CheckItem>
      )}
      {ReminderLead.presets.map((preset) => (
        <CheckItem
          key={preset.minutes}
          isTicked={leads.some((lead) => ReminderLead.equals(lead, preset))}
          onClick={() => setLeads(ReminderMenuModel.toggling(preset, inEffect))}
        >
          {AlarmMenuModel.leadTitle(preset.minutes)}
        </CheckItem>
      ))}
      <SubMenu title={MenuCopy.custom}>
        {ReminderLead.customChoices.map(({ minutes }) => (
          <CheckItem
            key={minutes}
            isTicked={minutes === customMinutes}
            onClick={() => onSet(ReminderMenuModel.choosingCustom(minutes, inEffect))}
          >
            {AlarmMenuModel.leadTitle(minutes)}
          </CheckItem>
        ))}
      </SubMenu>
      <CheckItem isTicked={rule !== undefined && leads.length === 0} onClick={turnOff}>
        {MenuCopy.off}
      </CheckItem>
      {sounds && <Sounds {...props} />}
    </>
  )
}

function Sounds({ rule, inherited, onSet }: ReminderMenuProps) {
  const choose = (sound?: string) => {
    const next = ReminderMenuModel.settingSound(sound, rule, inherited)
    if (next !== rule) onSet(next)
  }
  return (
    <>
      <MenuDivider />
      <SubMenu title={SoundMenu.title}>
        {SoundMenu.items(rule?.sound).map(({ name, title, ticked }) => (
          <CheckItem key={title} isTicked={ticked} onClick={() => choose(name)}>
            {title}
          </CheckItem>
        ))}
      </SubMenu>
    </>
  )
}
