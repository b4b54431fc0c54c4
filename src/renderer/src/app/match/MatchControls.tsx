/*
 * Connects a match's reminder and alarm buttons to the snapshot that their state is worked out
 * from. All the controls read the whole snapshot through one shared comparison, then pass it with
 * the event and the time to reminderOf or alarmOf. The time is a prop, so the caller's redraws
 * bring it up to date, not the snapshot.
 */
import { AlarmMenuModel } from '../../../../core/alarm/AlarmMenuModel'
import type { Event } from '../../../../core/model/Event'
import type { AppSnapshot } from '../../../../shared/AppSnapshot'
import { AlarmMenuButton } from '../../components/menus/AlarmMenuButton'
import { ReminderBell, ReminderMenuButton } from '../../components/menus/ReminderButtons'
import { useSnapshot, whole } from '../snapshot/useSnapshot'
import { useSystem } from '../system/systemInfo'
import { alarmOf } from './matchAlarm'
import { reminderControlState, reminderOf } from './matchReminder'

interface ControlProps {
  event: Event
  now: number
}

/** The bell of a row in My Week. */
export function RowBell({ event, now, fixture }: ControlProps & { fixture: string }) {
  const { state, menu } = reminderOf(useSnapshot(whole, remindsAlike), event, now)
  return <ReminderBell state={reminderControlState(state)} menu={menu} fixture={fixture} />
}

/** The match page's "Reminders". */
export function ReminderControl({ event, now }: ControlProps) {
  const { state, menu } = reminderOf(useSnapshot(whole, remindsAlike), event, now)
  return <ReminderMenuButton state={reminderControlState(state)} menu={menu} />
}

/** The match page's "Alarm". */
export function AlarmControl({ event, now }: ControlProps) {
  const { timeZone } = useSystem()
  const { alarm, partOfMatchNight, alarmSwitch, matchNight } = alarmOf(
    useSnapshot(whole, remindsAlike),
    event,
    now,
    timeZone,
  )
  return (
    <AlarmMenuButton
      leadMinutes={alarm?.leadMinutes}
      switchState={alarmSwitch.state}
      offersAlarm={AlarmMenuModel.offersAlarm(event)}
      partOfMatchNight={partOfMatchNight}
      onArm={alarmSwitch.onArm}
      onDisarm={alarmSwitch.onDisarm}
      matchNight={matchNight}
    />
  )
}

/** Most snapshots bring other scores, which a list full of bells need not be drawn again for. */
function remindsAlike(a: AppSnapshot, b: AppSnapshot): boolean {
  // Compares by identity, so a section that was replaced by an equal copy still counts as a
  // change. Whatever else reminderOf or alarmOf comes to read from the snapshot has to be compared
  // here too, or the buttons keep showing the old state.
  return a.settings === b.settings && a.follows === b.follows && a.state.playerStatus === b.state.playerStatus
}
