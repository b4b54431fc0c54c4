/*
 * Exercises the planner as pure functions: settings, follows, matches and a moment go in, and
 * alarms, ids or times come out. The first group covers which alarms are in force; the later tests
 * take such alarms through ringing, being missed, being dropped and keeping the computer awake.
 * Times are offsets from a shared `kickOff`, and many cases sit exactly on a limit and one step
 * past it, to pin which side is included.
 */
import { describe, expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { AlarmConditions } from '../settings/AlarmConditions'
import { AppSettings } from '../settings/AppSettings'
import { ArmedAlarm } from '../settings/ArmedAlarm'
import { ShieldState } from '../settings/ShieldState'
import { DAY, HOUR, MINUTE, SECOND } from '../time/iso'
import { AlarmPlanner, KeepAwakePolicy } from './AlarmPlanner'

const event = match()
/**
 * Starts an hour later, but its id sorts first. With a lead of 60 it therefore ties with the other
 * match's alarm and shows that the id decides.
 */
const later = match('football', 'scheduled', { id: 'fb:m:0', startTime: kickOff + HOUR })
const matches = { [event.id]: event, [later.id]: later }
const estimate = (startTime: number): Event['estimate'] => ({
  startTime,
  confidence: 'medium',
  basis: 'schedule',
  at: kickOff,
})

/**
 * An own alarm at the start that has not rung yet, unless the fields say otherwise.
 */
const alarm = (fields: Partial<ArmedAlarm> = {}) =>
  ArmedAlarm.make({ eventId: event.id, leadMinutes: 0, armedAt: 0, snoozes: 0, ...fields })
/**
 * The home side of `event`. The planner goes by ids and never reads the alert kinds, so an empty
 * set does not hold back an alarm.
 */
const team = FollowedTeam.make({
  id: 'fb:tm:1',
  name: 'Northgate',
  sport: 'football',
  alertKinds: new Set(),
})
const league = FollowedCompetition.make({
  id: event.competitionId,
  name: 'First League',
  sport: 'football',
})

describe('the alarms in force', () => {
  const everyMatch = AlarmConditions.make(false, false)
  // Follows both the team and the league unless told otherwise, an hour before the start.
  const armed = (
    followAlarms: Record<string, AlarmConditions>,
    copies: Event[],
    { now = kickOff - HOUR, ...fields }: Partial<AppSettings> & { now?: number } = {},
    follows: Partial<FollowsState> = { teams: [team], competitions: [league] },
  ) => {
    // The extra fields come last, so a case can replace the stored alarms or the shield.
    const settings = { ...AppSettings.make(), followAlarms, ...fields }
    return AlarmPlanner.armedEvents(settings, FollowsState.make(follows), copies, now, 'Europe/Berlin')
  }
  // Counts the alarms for a single match. Stored alarms that came from a follow are not copied
  // over, so a count of one means that the follow made it anew.
  const derives = (...args: Parameters<typeof armed>) => Object.keys(armed(...args)).length === 1

  it('are the person’s own first, and follow their match', () => {
    // The outdated start of 1 is replaced by the match's own, while the lead of 15 wins over the
    // follow's 0. The alarm whose match is not given keeps its 1.
    const own = alarm({ leadMinutes: 15, startTime: 1 })
    const unlisted = alarm({ eventId: 'fb:m:9', startTime: 1 })
    const armedAlarms = { [event.id]: own, 'fb:m:9': unlisted }
    expect(armed({ 'team:fb:tm:1': everyMatch }, [event], { armedAlarms })).toEqual({
      [event.id]: { ...own, startTime: kickOff },
      'fb:m:9': unlisted,
    })
  })

  it('are made of a follow’s matches, with what already happened to them', () => {
    const now = kickOff - HOUR
    const made = { armedAt: now, startTime: kickOff, fromFollow: true }
    expect(armed({ 'team:fb:tm:1': everyMatch }, [event])).toEqual({ [event.id]: alarm(made) })
    // When it was armed and dismissed survives from the stored alarm; the lead goes back to 0, as
    // a follow's alarm rings at the start.
    const stored = alarm({ leadMinutes: 15, armedAt: 7, dismissedAt: 8, fromFollow: true })
    const dismissed = armed({ 'team:fb:tm:1': everyMatch }, [event], {
      armedAlarms: { [event.id]: stored },
    })
    expect(dismissed[event.id]).toEqual(alarm({ ...made, armedAt: 7, dismissedAt: 8 }))
  })

  it('leave out what a follow does not cover', () => {
    // Following the away side counts as much as following the home side.
    const guests = { ...team, id: 'fb:tm:2' }
    expect(derives({ 'team:fb:tm:2': everyMatch }, [event], {}, { teams: [guests] })).toBe(true)
    expect(derives({ 'competition:fb:lg:1': everyMatch }, [event])).toBe(true)
    // The key is still in the settings, but the league is no longer followed.
    expect(derives({ 'competition:fb:lg:1': everyMatch }, [event], {}, { teams: [team] })).toBe(false)
    expect(derives({ 'team:fb:tm:1': everyMatch, nonsense: everyMatch }, [event], {}, {})).toBe(false)
    // A match that awaits its catch-up gets no new alarm. Once one is stored for it, as in `rung`,
    // the follow goes on making it.
    const catchUp = { shield: ShieldState.make({ catchUp: new Set([event.id]) }) }
    expect(derives({ 'team:fb:tm:1': everyMatch }, [event], catchUp)).toBe(false)
    const rung = { armedAlarms: { [event.id]: alarm({ firedAt: 1, fromFollow: true }) } }
    expect(derives({ 'team:fb:tm:1': everyMatch }, [event], { ...catchUp, ...rung })).toBe(true)
  })

  it('reach a week ahead and half an hour back', () => {
    const at = (now: number, copy = event) => derives({ 'team:fb:tm:1': everyMatch }, [copy], { now })
    // Exactly seven days ahead is still in reach; one millisecond more is not.
    expect([at(kickOff - 7 * DAY), at(kickOff - 7 * DAY - 1)]).toEqual([true, false])
    // Began ten minutes late, so the half hour counts from then: minute 40 is the last that still
    // holds, and 41 is past it.
    const begun = match('football', 'live', { beganAt: kickOff + 10 * MINUTE })
    expect([at(kickOff + 40 * MINUTE, begun), at(kickOff + 41 * MINUTE, begun)]).toEqual([true, false])
  })

  it('keep to the conditions', () => {
    const { make } = AlarmConditions
    const final: Event = { ...event, stakes: ['final'] }
    // Without its home side, the followed team does not play in this match.
    const away = match('football', 'scheduled', { home: undefined })
    expect(derives({ 'team:fb:tm:1': make(true, false) }, [event])).toBe(false)
    // "My team only" narrows just a competition's follow, so under a team's key the final is all
    // that counts.
    expect(derives({ 'team:fb:tm:1': make(true, true) }, [final])).toBe(true)
    expect(derives({ 'competition:fb:lg:1': make(false, true) }, [event])).toBe(true)
    expect(derives({ 'competition:fb:lg:1': make(false, true) }, [away])).toBe(false)

    // 17:00 in Berlin, or later by the estimate.
    const within = (fromHour: number, toHour: number, copy = event) =>
      derives({ 'team:fb:tm:1': make(false, false, { fromHour, toHour }) }, [copy])
    // Both end hours belong to the window. 22 to 17 wraps past midnight and still takes in 17,
    // while 22 to 16 stops short of it.
    expect([within(17, 17), within(18, 23), within(22, 17), within(22, 16)]).toEqual([
      true,
      false,
      true,
      false,
    ])
    // The estimate moves the start from 17:00 to 18:00, and the window goes by that.
    expect(within(18, 23, { ...event, estimate: estimate(kickOff + HOUR) })).toBe(true)

    // Practice is left out even when no condition is set; the race of the same competition is not.
    const practice = match('formula-1', 'scheduled', { round: 'FP1' })
    const races = FollowedCompetition.make({
      id: practice.competitionId,
      name: 'Racing',
      sport: 'formula-1',
    })
    const follows = { competitions: [races] }
    const every = { [`competition:${races.id}`]: everyMatch }
    expect(derives(every, [practice], {}, follows)).toBe(false)
    expect(derives(every, [{ ...practice, round: 'Race' }], {}, follows)).toBe(true)
  })
})

it('rings at the start less its lead, or when its snooze ends', () => {
  // Gives the distance from the scheduled start, so a negative number rings before it.
  const fires = (copy: Event, fields = {}) =>
    AlarmPlanner.fireDate(alarm({ leadMinutes: 5, ...fields }), copy) - kickOff
  const estimated = { estimate: estimate(kickOff + HOUR) }
  // In order: the plain start less 5 minutes, an estimate an hour later (+55 minutes), one an hour
  // earlier (-65), a match that began at +7 whose estimate no longer counts (+2), and a snooze,
  // whose end stands without the lead.
  expect([
    fires(event),
    fires({ ...event, ...estimated }),
    fires({ ...event, estimate: estimate(kickOff - HOUR) }),
    fires(match('football', 'live', { ...estimated, beganAt: kickOff + 7 * MINUTE })),
    fires({ ...event, ...estimated }, { firedAt: kickOff, snoozedUntil: kickOff + 1 }),
  ]).toEqual([-5 * MINUTE, HOUR - 5 * MINUTE, -HOUR - 5 * MINUTE, 2 * MINUTE, 1])
})

it('rings what is due and stamps what was slept through', () => {
  // An hour's lead on a match an hour later makes both ring at `kickOff`.
  const both = { [event.id]: alarm(), [later.id]: alarm({ eventId: later.id, leadMinutes: 60 }) }
  const due = (now: number) => AlarmPlanner.due(both, matches, now)
  const missed = (now: number) => AlarmPlanner.missed(both, matches, now)
  // The last moment at which a late alarm still rings. `due` includes it and `missed` starts just
  // after, so no alarm is in both or falls between them.
  const end = kickOff + 30 * MINUTE
  expect([due(kickOff - 1), due(kickOff), due(end), due(end + 1)]).toEqual([
    [],
    [later.id, event.id],
    [later.id, event.id],
    [],
  ])
  expect([missed(end), missed(end + 1)]).toEqual([[], [later.id, event.id]])

  // Asks at the very moment when a plain alarm would ring, so silence can only come from what the
  // case changes.
  const silent = (copy: Event, fields = {}) =>
    AlarmPlanner.due({ [copy.id]: alarm(fields) }, { [copy.id]: copy }, kickOff).length === 0
  expect(silent(event, { firedAt: 1 })).toBe(true)
  expect(silent(match('football', 'postponed'))).toBe(true)
  expect(silent(match('football', 'scheduled', { status: { detail: 'Time TBD' } }))).toBe(true)
})

it('drops the alarm of a match that is over, or unknown for two days', () => {
  // Without a copy the match is unknown to the planner, and age alone decides.
  const dropped = (copy: Event | undefined, fields: Partial<ArmedAlarm>, now = kickOff) =>
    AlarmPlanner.disarmed({ [event.id]: alarm(fields) }, copy ? { [event.id]: copy } : {}, now).length > 0
  expect(dropped(match('football', 'finished'), {})).toBe(true)
  expect(dropped(match('football', 'cancelled'), {})).toBe(true)
  // Postponed keeps its alarm however long it takes, as the match is still known.
  expect(dropped(match('football', 'postponed'), {}, kickOff + 9 * DAY)).toBe(false)
  // Exactly two days is still kept; the limit has to be passed.
  expect(dropped(undefined, { startTime: kickOff }, kickOff + 2 * DAY)).toBe(false)
  expect(dropped(undefined, { startTime: kickOff }, kickOff + 2 * DAY + SECOND)).toBe(true)
  // With no start stored, the age counts from when it was armed.
  expect(dropped(undefined, { armedAt: kickOff - 3 * DAY })).toBe(true)
})

it('keeps a plugged-in computer awake in the hour before an alarm', () => {
  const alarms = { [event.id]: alarm() }
  const window = (now: number) => AlarmPlanner.keepAwakeWindow(alarms, matches, now)
  // The hour's first moment is included, but the moment of ringing is not: by then the alarm no
  // longer lies ahead.
  expect([window(kickOff - HOUR - 1), window(kickOff - HOUR), window(kickOff)]).toEqual([
    undefined,
    kickOff,
    undefined,
  ])
  const { shouldHold } = KeepAwakePolicy
  expect(shouldHold(true, kickOff, true, kickOff - 1)).toBe(true)
  // Each case breaks one condition: the window has ended, the setting is off, the computer runs on
  // battery, or there is no window.
  expect([
    shouldHold(true, kickOff, true, kickOff),
    shouldHold(false, kickOff, true, 0),
    shouldHold(true, kickOff, false, 0),
    shouldHold(true, undefined, true, 0),
  ]).toEqual([false, false, false, false])
})
