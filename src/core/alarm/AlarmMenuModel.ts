/*
 * Nothing here keeps state or saves a setting: the functions turn their arguments into text, a
 * switch state or a fresh AlarmConditions. For one match, `alarm` asks AlarmPlanner what is in
 * force, and its result fits `summary` and `switchState`. For a follow, the `choosing` functions
 * take the current conditions and return a full replacement that carries over the fields not being
 * chosen. The hour texts build on each other, so summary and menu title word a window alike.
 */
import { lookUp } from '../base/lookUp'
import type { FollowsState } from '../follows/FollowsState'
import { Event } from '../model/Event'
import { ReminderLead } from '../model/ReminderLead'
import type { Sport } from '../model/Sport'
import { SportStyle } from '../model/SportStyle'
import { ReminderMenuModel } from '../reminders/ReminderMenuModel'
import { AlarmConditions } from '../settings/AlarmConditions'
import type { AppSettings } from '../settings/AppSettings'
import { ArmedAlarm } from '../settings/ArmedAlarm'
import type { HourWindow } from '../settings/HourWindow'
import { RenderText } from '../text/RenderText'
import type { ClockStyle } from '../time/ClockStyle'
import { AlarmPlanner } from './AlarmPlanner'

export interface AlarmSwitchState {
  isOn: boolean
  disabled: boolean
  caption?: string
}

const partOfMatchNight = 'Part of match night'

/** What the alarm controls of a match and of a follow show, and what their choices write. */
export const AlarmMenuModel = {
  // --- one match ---

  /** Minutes before the start. */
  leads: [0, 5, 15] as readonly number[],

  /** "At start" or "5 min before" */
  leadTitle(minutes: number): string {
    const words = ReminderMenuModel.words(ReminderLead.make(minutes))
    // Zero takes no "before", as its words already name the start itself.
    return minutes === 0 ? words : `${words} before`
  },

  // Tests the alarm, not its minutes: a lead of 0 is a real alarm and must not read "Off".
  summary: (alarm?: ArmedAlarm): string => (alarm ? AlarmMenuModel.leadTitle(alarm.leadMinutes) : 'Off'),

  // Narrower than what the planner lets ring: a match in play can still ring an alarm, but is not
  // offered one.
  offersAlarm: (match: Event): boolean =>
    match.status.phase === 'scheduled' && Event.hasConfirmedStartTime(match),

  /** The alarm that will ring for the match, a follow's included. */
  alarm(
    match: Event,
    settings: AppSettings,
    follows: FollowsState,
    now: number,
    timeZone: string,
  ): ArmedAlarm | undefined {
    // The result also holds the person's own alarms for other matches, hence the lookup by id.
    const alarm = lookUp(AlarmPlanner.armedEvents(settings, follows, [match], now, timeZone), match.id)
    // The planner returns own alarms even when they are done, so they are dropped here.
    return alarm && !ArmedAlarm.isDone(alarm) ? alarm : undefined
  },

  /** Match night holds on to its alarm; without one, a click arms the person's own. */
  switchState(alarm: ArmedAlarm | undefined, isMatchNight: boolean): AlarmSwitchState {
    if (!alarm) return { isOn: false, disabled: false }
    return isMatchNight
      ? { isOn: true, disabled: true, caption: partOfMatchNight }
      : { isOn: true, disabled: false }
  },

  // --- every match of a follow ---

  hours: Array.from({ length: 24 }, (_, hour) => hour) as readonly number[],
  everyMatch: AlarmConditions.make(false, false),

  offersFinalsOnly: (sport: Sport): boolean => SportStyle.of(sport).hasStakes,

  /** "Finals only, 18:00–23:00" */
  conditionsSummary(conditions: AlarmConditions | undefined, clock: ClockStyle): string {
    // No conditions means no alarm at all, while conditions that restrict nothing read "Every
    // match".
    if (!conditions) return 'Off'
    const { finalsOnly, myTeamOnly, hours } = conditions
    const parts = [
      finalsOnly && 'Finals only',
      myTeamOnly && 'Only when my team plays',
      hours && AlarmMenuModel.hoursText(hours, clock),
    ].filter(Boolean)
    return parts.length > 0 ? parts.join(', ') : 'Every match'
  },

  // The planner compares only the hour of a start, so a window of 17 to 17 takes in 17:45 too.
  hoursText: ({ fromHour, toHour }: HourWindow, clock: ClockStyle): string =>
    `${AlarmMenuModel.hourTitle(fromHour, clock)}–${AlarmMenuModel.hourTitle(toHour, clock)}`,

  hourTitle: (hour: number, clock: ClockStyle): string => RenderText.time(hour, 0, clock),

  hoursTitle: (window: HourWindow | undefined, clock: ClockStyle): string =>
    window ? `Only between ${AlarmMenuModel.hoursText(window, clock)}` : 'Only between…',

  // Without a window yet, the end becomes 23: choosing 18 gives 18 to 23. The two hours are not
  // put in order, so choosing 22 with an end of 6 gives a window that runs past midnight.
  choosingFrom: (fromHour: number, { finalsOnly, myTeamOnly, hours }: AlarmConditions): AlarmConditions =>
    AlarmConditions.make(finalsOnly, myTeamOnly, { fromHour, toHour: hours?.toHour ?? 23 }),

  choosingTo: (toHour: number, { finalsOnly, myTeamOnly, hours }: AlarmConditions): AlarmConditions =>
    AlarmConditions.make(finalsOnly, myTeamOnly, { fromHour: hours?.fromHour ?? 0, toHour }),

  // Leaving out the third argument is what removes the window.
  choosingAnyTime: ({ finalsOnly, myTeamOnly }: AlarmConditions): AlarmConditions =>
    AlarmConditions.make(finalsOnly, myTeamOnly),
}
