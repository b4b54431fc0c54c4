/*
 * Draws a match's alarm button and the menu it opens. One summary of the props gives the button
 * both its spoken name and its hint. The menu holds the switch and the lead times where an alarm
 * is offered, and the match night item in either case. Choices leave through onArm and onDisarm,
 * and the ticks follow the props.
 */
import { MenuButton, MenuDivider } from '@fluentui/react-components'
import { ClockAlarm16Filled, ClockAlarm16Regular } from '@fluentui/react-icons/svg/clock-alarm'
import { AlarmMenuModel, type AlarmSwitchState } from '../../../../core/alarm/AlarmMenuModel'
import { AlarmSwitchItem } from './AlarmSwitchItem'
import { ButtonMenu } from './ButtonMenu'
import { CheckItem } from './CheckItem'
import { MatchNightItem, type MatchNightProps } from './MatchNightItem'
import { MenuCopy } from './MenuCopy'

export interface AlarmMenuProps {
  /** Of the alarm that will ring for the match, in minutes before its start. */
  leadMinutes?: number | undefined
  switchState: AlarmSwitchState
  offersAlarm: boolean
  partOfMatchNight: boolean
  onArm: (lead: number) => void
  onDisarm: () => void
  matchNight: MatchNightProps
}

/** The match page's alarm, with match night under it. */
export function AlarmMenuButton(props: AlarmMenuProps) {
  const { leadMinutes, partOfMatchNight } = props
  // A lead of 0 is an alarm at the start and counts as armed, hence the test against undefined and
  // not for truth.
  const isArmed = leadMinutes !== undefined || partOfMatchNight
  const summary = summaryOf(props)
  const button = (
    <MenuButton
      icon={isArmed ? <ClockAlarm16Filled /> : <ClockAlarm16Regular />}
      aria-label={`${MenuCopy.alarm}, ${summary}`}
    >
      {MenuCopy.alarm}
    </MenuButton>
  )
  return (
    <ButtonMenu button={button} hint={`${MenuCopy.alarm}: ${summary}`}>
      {props.offersAlarm && <AlarmItems {...props} />}
      <MatchNightItem {...props.matchNight} rings={props.offersAlarm} />
    </ButtonMenu>
  )
}

/**
 * Clicking the lead that is already ticked does nothing; the alarm is turned off by the switch
 * above the leads.
 */
function AlarmItems({ leadMinutes, switchState, onArm, onDisarm }: AlarmMenuProps) {
  return (
    <>
      <AlarmSwitchItem state={switchState} onArm={onArm} onDisarm={onDisarm} />
      <MenuDivider />
      {AlarmMenuModel.leads.map((lead) => (
        <CheckItem
          key={lead}
          isTicked={lead === leadMinutes}
          disabled={switchState.disabled}
          onClick={() => lead !== leadMinutes && onArm(lead)}
        >
          {AlarmMenuModel.leadTitle(lead)}
        </CheckItem>
      ))}
      <MenuDivider />
    </>
  )
}

function summaryOf({ leadMinutes, partOfMatchNight }: AlarmMenuProps): string {
  // Match night comes before a lead: with both set, the button names match night, while the menu
  // can still tick the lead.
  if (partOfMatchNight) return MenuCopy.matchNight
  return leadMinutes === undefined ? MenuCopy.off : AlarmMenuModel.leadTitle(leadMinutes)
}
