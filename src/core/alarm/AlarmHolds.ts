import { earliest } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { withoutUndefined } from '../base/values'
import type { AlarmActivityHolding, KeepAwake, PowerSource } from '../desktop/power'
import type { AlarmHealth } from '../health/HealthInput'
import type { Event } from '../model/Event'
import type { ArmedAlarm } from '../settings/ArmedAlarm'
import { AlarmPlanner, KeepAwakePolicy } from './AlarmPlanner'

/** A hold keeps its first name, so there is one for both reasons. */
const keepAwakeReason = 'Tallyfin alarm'

interface Pass {
  armed: Readonly<Record<string, ArmedAlarm>>
  matches: Readonly<Record<string, Event>>
  /** When each alarm that is still to ring does so. */
  fireDates: Readonly<Record<string, number>>
  /** The person's switch for alarms. Match night doesn't ask it. */
  isSwitchOn: boolean
  matchNightUntil?: number
  now: number
}

interface Desktop {
  readonly keepAwake: KeepAwake
  readonly power: PowerSource
  readonly activity: AlarmActivityHolding
}

/** Keeps the computer awake in the hour before an alarm and through match night, on mains power only. */
export class AlarmHolds {
  /** As last read: it is asked only while it matters. */
  private onMains = true

  constructor(private readonly desktop: Desktop) {}

  /** Gives back what the health check reads: nothing without an alarm or a match night. */
  applyHolds(pass: Pass): AlarmHealth | undefined {
    const { armed, matches, fireDates, isSwitchOn, matchNightUntil = 0, now } = pass
    const { keepAwake, power, activity } = this.desktop
    // A snooze repeats the panel, not the alarm.
    const unsnoozed = Object.fromEntries(
      Object.entries(armed).filter(([, { snoozedUntil }]) => snoozedUntil === undefined),
    )
    const alarmWindow = AlarmPlanner.keepAwakeWindow(unsnoozed, matches, now)
    const nightWindow = matchNightUntil > now ? matchNightUntil : undefined
    const window = alarmWindow ?? nightWindow
    if (window !== undefined) this.onMains = power.onMains

    const held = (isOn: boolean, end?: number) =>
      KeepAwakePolicy.shouldHold(isOn, end, this.onMains, now) ? end : undefined
    const until = Math.max(held(isSwitchOn, alarmWindow) ?? 0, held(true, nightWindow) ?? 0)
    if (until > 0) keepAwake.begin(keepAwakeReason)
    else keepAwake.end()
    activity.setHeld(AlarmPlanner.keepAwakeWindow(armed, matches, now) !== undefined)

    const next = earliest(...Object.keys(unsnoozed).map((id) => lookUp(fireDates, id)))
    if (next === undefined && window === undefined) return undefined
    return withoutUndefined({
      next,
      window: until > 0 ? until : window,
      holding: keepAwake.isHolding,
      onMains: this.onMains,
    })
  }
}
