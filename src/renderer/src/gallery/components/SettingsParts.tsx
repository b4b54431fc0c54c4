/*
 * Draws settings cards under two headings, with the reminders as an expander that starts open. A
 * card's control is either a ready element or a function that receives the ids of the card's words
 * and passes them on to the control. Each switch keeps its own state in SampleSwitch, so turning
 * one leaves the others alone.
 */
import { Button, Dropdown, Option } from '@fluentui/react-components'
import { Alert20Regular } from '@fluentui/react-icons/svg/alert'
import { CalendarLtr20Regular } from '@fluentui/react-icons/svg/calendar-ltr'
import { EyeOff20Regular } from '@fluentui/react-icons/svg/eye-off'
import { Power20Regular } from '@fluentui/react-icons/svg/power'
import { SportSoccer20Regular } from '@fluentui/react-icons/svg/sport-soccer'
import { useState } from 'react'
import { SectionHeader } from '../../components/SectionHeader'
import type { CardIds } from '../../components/settings/CardWords'
import { SettingsCard, SettingsStack } from '../../components/settings/SettingsCard'
import { SettingsExpander, SettingsExpanderItem } from '../../components/settings/SettingsExpander'
import { SettingsSwitch } from '../../components/settings/SettingsSwitch'
import { nothing } from './nothing'

export function SettingsParts() {
  // The function form is for controls without words of their own, such as a switch, which take
  // their name from the card's title. The "Copy link" button has its own text and is passed as it
  // is. "Hide scores" has no control and takes the click itself.
  return (
    <>
      <div>
        <SectionHeader title="Alerts" size="body" level={3} />
        <SettingsStack>
          <SettingsCard
            icon={<SportSoccer20Regular />}
            title="Goals"
            description="Tallyfin alerts you when a followed team scores or concedes."
            control={(ids) => <SampleSwitch {...ids} startsOn />}
          />
          <Reminders />
          <SettingsCard
            icon={<EyeOff20Regular />}
            title="Hide scores"
            description="Scores stay hidden until you open a match."
            onClick={nothing}
          />
        </SettingsStack>
      </div>
      <div>
        <SectionHeader title="Tallyfin on this PC" size="body" level={3} />
        <SettingsStack>
          <SettingsCard
            icon={<Power20Regular />}
            title="Start Tallyfin when I sign in"
            description="Reminders only fire while Tallyfin is running in the system tray."
            control={(ids) => <SampleSwitch {...ids} startsOn />}
          />
          <SettingsCard
            icon={<CalendarLtr20Regular />}
            title="Calendar feed"
            description="Add your matches to Outlook or any calendar that takes a link."
            control={<Button onClick={nothing}>Copy link</Button>}
          />
        </SettingsStack>
      </div>
    </>
  )
}

/**
 * The summary and the dropdown's first choice both come from leads['30'], so they agree when the
 * page opens.
 */
function Reminders() {
  return (
    <SettingsExpander
      icon={<Alert20Regular />}
      title="Reminders"
      description="Tallyfin reminds you before every match you follow."
      control={<span className="gx-summary">{leads['30']}</span>}
      defaultExpanded
    >
      <SettingsExpanderItem
        title="When to remind me"
        control={({ titleId }) => <Leads titleId={titleId} />}
      />
      <SettingsExpanderItem
        title="Play a sound"
        description="Windows decides whether it plays during Do Not Disturb."
        control={(ids) => <SampleSwitch {...ids} startsOn />}
      />
      <SettingsExpanderItem
        title="Cards"
        description="Tallyfin alerts you when a followed team has a player sent off."
        control={(ids) => <SampleSwitch {...ids} />}
      />
    </SettingsExpander>
  )
}

/**
 * Keys that look like whole numbers are listed in rising order whatever order they are written in,
 * so the dropdown runs 15, 30, 60, and a '5' added at the end would come first.
 */
const leads = { '15': '15 minutes before', '30': '30 minutes before', '60': 'An hour before' }

function Leads({ titleId }: CardIds) {
  // The text shown and the option selected are given separately and must name the same entry, here
  // "30 minutes before" and '30'. After that the dropdown keeps its own choice.
  return (
    <Dropdown aria-labelledby={titleId} defaultValue={leads['30']} defaultSelectedOptions={['30']}>
      {Object.entries(leads).map(([value, text]) => (
        <Option key={value} value={value}>
          {text}
        </Option>
      ))}
    </Dropdown>
  )
}

/**
 * `startsOn` is taken out so that only the ids are spread on to the switch.
 */
function SampleSwitch({ startsOn = false, ...ids }: CardIds & { startsOn?: boolean }) {
  // `startsOn` counts on the first render only. "Cards" leaves it out and so starts off.
  const [isOn, setIsOn] = useState(startsOn)
  return <SettingsSwitch {...ids} checked={isOn} onChange={setIsOn} />
}
