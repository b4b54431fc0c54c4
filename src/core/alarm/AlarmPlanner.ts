import { compareTuples } from '../base/compareTuples'
import { adding, earliest } from '../base/instants'
import { lookUp } from '../base/lookUp'
import { FollowKey } from '../follows/FollowKey'
import { FollowsState } from '../follows/FollowsState'
import { EffectiveStart } from '../model/EffectiveStart'
import { Event, Phase } from '../model/Event'
import { PlayerStatusRules } from '../model/PlayerStatus'
import { awaitsCatchUp } from '../reminders/awaitsCatchUp'
import { planningHorizon } from '../reminders/planningHorizon'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import type { AlarmConditions } from '../settings/AlarmConditions'
import type { AppSettings } from '../settings/AppSettings'
import { ArmedAlarm } from '../settings/ArmedAlarm'
import { HourWindow } from '../settings/HourWindow'
import { MINUTE, SECOND } from '../time/iso'
import { calendarOf } from '../time/ZoneCalendar'

/** By the match's id. */
type Alarms = Readonly<Record<string, ArmedAlarm>>
type Matches = Readonly<Record<string, Event>>
type Settings = Pick<AppSettings, 'armedAlarms' | 'followAlarms' | 'shield'>

// In seconds.
/** How late an alarm still rings, as when the computer wakes. */
const wakeGrace = 1800
const keepAwakeLead = 3600
/** How long the alarm of a match that is no longer known is kept. */
const unknownRetention = 172_800

/** Which alarms are in force, and what each has to do now. */
export const AlarmPlanner = {
  /** How long before an alarm the computer is kept awake. */
  keepAwakeLead,

  /**
   * The alarms without what a clock that ran ahead has made of them. And what rang for a match that was put off since has
   * yet to ring, as after a sleep through its old start. One that was dismissed stays so.
   */
  corrected: (alarms: Alarms, matches: Matches, now: number): Record<string, ArmedAlarm> =>
    Object.fromEntries(
      Object.entries(alarms).map(([id, alarm]) => {
        if (alarm.dismissedAt !== undefined) return [id, alarm]
        const match = lookUp(matches, id)
        const { firedAt = now, snoozedUntil = now } = alarm
        const isAhead = Math.max(firedAt, snoozedUntil) > adding(now, wakeGrace)
        return [id, isAhead || (match && isPutOff(alarm, match)) ? unrung(alarm) : alarm]
      }),
    ),

  /** The person's own alarms, and those that an "Alarm for every match" makes of the given matches. */
  armedEvents(
    settings: Settings,
    follows: FollowsState,
    matches: readonly Event[],
    now: number,
    timeZone: string,
  ): Record<string, ArmedAlarm> {
    const armed = Object.fromEntries(
      Object.entries(settings.armedAlarms).filter(([, alarm]) => !alarm.fromFollow),
    )
    const followAlarms = Object.entries(settings.followAlarms).flatMap(([text, conditions]) => {
      const key = FollowKey.decode(text)
      return key ? [{ key, conditions }] : []
    })
    for (const match of matches) {
      const own = lookUp(armed, match.id)
      if (own) {
        armed[match.id] = { ...own, startTime: match.startTime }
        continue
      }
      const isAsked = followAlarms.some(
        ({ key, conditions }) =>
          covers(key, match, follows) && passes(conditions, match, key, follows, timeZone),
      )
      const alarm = isAsked && followAlarm(match, settings, now)
      if (alarm) armed[match.id] = alarm
    }
    return armed
  },

  /** The end of a snooze, else the lead before the match begins: before it began, once that is known. */
  fireDate({ snoozedUntil, leadMinutes }: ArmedAlarm, match: Event): number {
    if (snoozedUntil !== undefined) return snoozedUntil
    const began = Phase.isInPlay(match.status.phase) ? match.beganAt : undefined
    return (began ?? EffectiveStart.of(match)) - leadMinutes * MINUTE
  },

  /** The matches whose alarm rings now, earliest first. */
  due: (alarms: Alarms, matches: Matches, now: number): string[] =>
    Object.entries(AlarmPlanner.pendingFireDates(alarms, matches))
      .filter(([, fireDate]) => fireDate <= now && fireDate >= now - wakeGrace * SECOND)
      .sort(([idA, a], [idB, b]) => compareTuples([a, idA], [b, idB]))
      .map(([id]) => id),

  /** The matches whose alarm should have rung while nobody could ring it. */
  missed: (alarms: Alarms, matches: Matches, now: number): string[] =>
    Object.entries(AlarmPlanner.pendingFireDates(alarms, matches))
      .filter(([, fireDate]) => fireDate < now - wakeGrace * SECOND)
      .map(([id]) => id)
      .sort(),

  /** The matches whose alarm goes. A postponed match keeps it for its new date. */
  disarmed: (alarms: Alarms, matches: Matches, now: number): string[] =>
    Object.entries(alarms)
      .filter(([id, { startTime, armedAt }]) => {
        const phase = lookUp(matches, id)?.status.phase
        if (phase !== undefined) return phase === 'finished' || phase === 'cancelled'
        return now - (startTime ?? armedAt) > unknownRetention * SECOND
      })
      .map(([id]) => id)
      .sort(),

  /** When each alarm that may still ring does so. */
  pendingFireDates: (alarms: Alarms, matches: Matches): Record<string, number> =>
    Object.fromEntries(
      Object.entries(alarms).flatMap(([id, alarm]) => {
        const match = lookUp(matches, id)
        if (!match || ArmedAlarm.isDone(alarm) || !canRing(match)) return []
        return [[id, AlarmPlanner.fireDate(alarm, match)]]
      }),
    ),

  /** Until when an alarm asks for the computer to be awake. */
  keepAwakeWindow(alarms: Alarms, matches: Matches, now: number): number | undefined {
    const fireDates = Object.values(AlarmPlanner.pendingFireDates(alarms, matches))
    return earliest(...fireDates.filter((date) => date > now && date <= adding(now, keepAwakeLead)))
  },
}

export const KeepAwakePolicy = {
  /** Never on battery: an alarm is not worth an empty one. */
  shouldHold: (isOn: boolean, windowEnd: number | undefined, onMains: boolean, now: number): boolean =>
    isOn && onMains && windowEnd !== undefined && now < windowEnd,
}

/** The alarm that a follow makes of a match, with what already happened to it. It always rings at the start. */
function followAlarm(match: Event, { armedAlarms, shield }: Settings, now: number): ArmedAlarm | undefined {
  const stored = lookUp(armedAlarms, match.id)
  if (!stored && awaitsCatchUp(match.id, shield)) return undefined
  if (!canRing(match) || EffectiveStart.of(match) > adding(now, planningHorizon)) return undefined
  const alarm = ArmedAlarm.make({
    armedAt: now,
    snoozes: 0,
    ...stored,
    eventId: match.id,
    leadMinutes: 0,
    startTime: match.startTime,
    fromFollow: true,
  })
  return AlarmPlanner.fireDate(alarm, match) < now - wakeGrace * SECOND ? undefined : alarm
}

function unrung({ firedAt, snoozedUntil, ...alarm }: ArmedAlarm): ArmedAlarm {
  return { ...alarm, snoozes: 0 }
}

/** Whether the match was put off since its alarm rang, which may have gone by the service's estimate of this start. */
function isPutOff({ firedAt, leadMinutes, ...alarm }: ArmedAlarm, match: Event): boolean {
  const { phase } = match.status
  if (firedAt === undefined) return false
  if (phase !== 'scheduled') return phase === 'postponed'
  const isFar = match.startTime - (alarm.startTime ?? match.startTime) >= EffectiveStart.farMove
  const fireDate = EffectiveStart.of(match) - leadMinutes * MINUTE
  return isFar && fireDate > firedAt && EffectiveStart.shouldMove(firedAt, fireDate)
}

function canRing(match: Event): boolean {
  const { phase } = match.status
  return Phase.isInPlay(phase) || (phase === 'scheduled' && Event.hasConfirmedStartTime(match))
}

/** A key that an unfollow left behind covers nothing. */
function covers({ kind, id }: FollowKey, match: Event, follows: FollowsState): boolean {
  switch (kind) {
    case 'team':
      return (match.home?.id === id || match.away?.id === id) && follows.teams.some((team) => team.id === id)
    case 'competition':
      return match.competitionId === id && follows.competitions.some((competition) => competition.id === id)
    case 'player':
      return PlayerStatusRules.players(match, follows.players).some((player) => player.id === id)
    case 'moment':
      return false
  }
}

function passes(
  { finalsOnly, myTeamOnly, hours }: AlarmConditions,
  match: Event,
  { kind }: FollowKey,
  follows: FollowsState,
  timeZone: string,
): boolean {
  if (match.sport === 'formula-1' && Formula1Renderer.isPractice(match.round)) return false
  if (finalsOnly && !match.stakes?.includes('final')) return false
  if (myTeamOnly && kind === 'competition') {
    const teamIds = FollowsState.teamIds(follows)
    if (!Event.isOf(match, teamIds)) return false
  }
  return !hours || HourWindow.contains(hours, calendarOf(timeZone).parts(EffectiveStart.of(match)).hour)
}
