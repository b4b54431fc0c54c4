/*
 * Checks which reminders are wanted for a set of matches and which requests the notifier must gain
 * or lose as a result. Times are counted from one kick-off, with `now` two hours before it. One
 * helper turns matches and lead minutes into wanted reminders; these go on to the bundling or to
 * the plan. To test a second run, the schedule of a first plan is turned into the pending state
 * that the next plan is compared with.
 */
import { expect, it } from 'vitest'
import { kickOff, match } from '../../testing/match'
import { DeliveredLog } from '../model/DeliveredLog'
import type { Event } from '../model/Event'
import { ReminderLead } from '../model/ReminderLead'
import type { ScheduledReminder } from '../snapshot/ScheduledReminder'
import { DAY, MINUTE } from '../time/iso'
import { instantOfWall } from '../time/LocalDay'
import { BundlePlanner } from './BundlePlanner'
import { type PlanningContext, ReminderPlanner } from './ReminderPlanner'

type Scheduled = Record<string, ScheduledReminder>

/**
 * Two hours ahead, so a lead of 120 minutes falls exactly on `now`, and shorter ones lie in the
 * future.
 */
const now = kickOff - 120 * MINUTE
/**
 * Quiet hours are off here, so a test that doesn't ask for them can't lose a reminder to the time
 * of day.
 */
const context: PlanningContext = {
  now,
  mutedEventIds: new Set(),
  mutedSports: new Set(),
  quietHours: { enabled: false, startMinutes: 1380, endMinutes: 420 },
  allowAtStartInQuietHours: false,
  timeZone: 'UTC',
  catchUp: new Set(),
}

/**
 * Gives all the matches the same leads. `delivered` takes raw identifiers such as `rem:<id>:60`;
 * `scheduled` matters only for estimated starts whose reminder time has already passed.
 */
function desired(
  matches: Event[],
  minutes: number[],
  changes: Partial<PlanningContext> = {},
  delivered: string[] = [],
  scheduled: Scheduled = {},
) {
  const leads = Object.fromEntries(matches.map(({ id }) => [id, minutes.map(ReminderLead.make)]))
  const log = DeliveredLog.decodeOrThrow(delivered)
  return ReminderPlanner.desired(matches, leads, log, { ...context, ...changes }, scheduled)
}

/**
 * Without an estimate the field is left out altogether, so the match counts from its scheduled
 * start. With one, the estimate sets the start.
 */
const starting = (id: string, startTime: number, estimate?: number) =>
  match('football', 'scheduled', {
    id,
    startTime,
    ...(estimate !== undefined && {
      estimate: { startTime: estimate, confidence: 'high', basis: 'schedule', at: now },
    }),
  })

it('reminds only of matches that are still to come and that the person wants to hear of', () => {
  const football = match()
  const { id } = football
  const planned = (...args: Parameters<typeof desired>) => desired(...args).map(({ key }) => key.lead.minutes)
  const leads = [0, 15, 60]
  expect(planned([football], leads)).toEqual([60, 15, 0])
  // The 120-minute reminder would fire at `now` itself, and only a time after `now` is kept.
  expect(planned([football], [15, 120])).toEqual([15])
  // The old `soon:` entry stands for the 15-minute reminder alone, while `rem:` names its own
  // lead.
  expect(planned([football], leads, {}, [`soon:${id}`])).toEqual([60, 0])
  expect(planned([football], leads, {}, [`rem:${id}:60`])).toEqual([15, 0])

  // Each entry has a single reason to be silent. The last one starts a millisecond beyond the
  // seven-day horizon; the horizon itself is still included, as the final check shows.
  const silent: [Event, Partial<PlanningContext>?][] = [
    [match('football', 'postponed')],
    [match('football', 'live')],
    [match('football', 'scheduled', { status: { detail: 'Time TBD' } })],
    [football, { mutedEventIds: new Set([id]) }],
    [football, { mutedSports: new Set(['football']) }],
    [football, { catchUp: new Set([id]) }],
    [starting(id, now + 7 * DAY + 1)],
  ]
  for (const [event, changes] of silent) expect(planned([event], leads, changes)).toEqual([])
  expect(planned([starting(id, now + 7 * DAY)], [15])).toEqual([15])
})

// Two zones, as the computer may be in one of them.
it.each(['Asia/Tokyo', 'America/New_York'])(
  'keeps quiet hours in %s, but for the start of a match where the person allows it',
  (timeZone) => {
    const quietHours = { enabled: true, startMinutes: 23 * 60, endMinutes: 7 * 60 }
    // Seven in the morning on the wall clock of the zone under test, when quiet hours end; month 9
    // is October.
    const morning = instantOfWall(timeZone, Date.UTC(2026, 9, 18, 7))
    // Fifteen minutes ahead of 07:14 is 06:59, still quiet. For the next match it is 07:00, which
    // is already outside: the end of quiet hours is exclusive.
    const early = starting('early', morning + 14 * MINUTE)
    const onTime = starting('onTime', morning + 15 * MINUTE)
    const atNight = starting('atNight', morning - 30 * MINUTE)
    // The at-start reminders of the two morning matches are filtered out, since they fire after
    // seven and would be heard either way.
    const heard = (allowAtStartInQuietHours: boolean) =>
      desired([early, onTime, atNight], [0, 15], { quietHours, allowAtStartInQuietHours, timeZone })
        .filter(({ key }) => key.eventId === 'atNight' || key.lead.minutes === 15)
        .map(({ key }) => `${key.eventId} ${key.lead.minutes}`)
    expect(heard(false)).toEqual(['onTime 15'])
    expect(heard(true)).toEqual(['atNight 0', 'onTime 15'])
  },
)

it('announces together what one lead brings into one slot', () => {
  // Offset by the lead, so that the 15-minute reminder fires `minutes` after kick-off.
  const quarterPast = (minutes: number) => kickOff + (15 + minutes) * MINUTE
  const requests = (...starts: number[]) =>
    BundlePlanner.requests(
      desired(
        starts.map((minutes, i) => starting(`m${i}`, quarterPast(minutes))),
        [15],
      ),
    ).map(({ identifier, fireDate, members }) => [
      identifier,
      (fireDate - kickOff) / MINUTE,
      members.map(({ key }) => key.eventId).join(),
    ])
  const slot = kickOff / MINUTE
  // The bundle fires with its earliest member, at minute 1, and its identifier carries the start
  // of the slot. Members are in order of fire time, then id, so `m0` at 4.5 comes last.
  expect(requests(4.5, 1, 1)).toEqual([[`bundle:${slot}:15`, 1, 'm1,m2,m0']])
  expect(requests(3, 6)).toEqual([
    ['rem:m0:15', 3, 'm0'],
    ['rem:m1:15', 6, 'm1'],
  ])
  // Two matches with two leads give one bundle per lead, fifteen minutes apart.
  const bothLeads = BundlePlanner.requests(desired([starting('a', kickOff), starting('b', kickOff)], [0, 15]))
  expect(bothLeads.map(({ identifier }) => identifier)).toEqual([
    `bundle:${slot - 15}:15`,
    `bundle:${slot}:0`,
  ])
})

/** What the notifier holds after the plan for these matches. */
function pendingAfter(matches: Event[]): Scheduled {
  // Planned against an empty notifier, so each wanted request is in the schedule. Only the keys of
  // the members are kept, as in a stored request.
  const { schedule } = ReminderPlanner.plan(desired(matches, [15]), {}, now, false)
  return Object.fromEntries(
    schedule.map(({ identifier, fireDate, members }) => [
      identifier,
      { fireDate, members: members.map(({ key }) => key) },
    ]),
  )
}

it('changes only what has to change, and holds sixty requests at most', () => {
  const [a, b] = [starting('a', kickOff), starting('b', kickOff)]
  // The lone request and the bundle have different identifiers, so the one is removed and the
  // other added.
  const grown = ReminderPlanner.plan(desired([a, b], [15]), pendingAfter([a]), now, false)
  expect(grown.remove).toEqual(['rem:a:15'])
  expect(grown.schedule.map(({ isBundle }) => isBundle)).toEqual([true])
  expect(ReminderPlanner.plan(desired([a], [15]), pendingAfter([a]), now, false)).toEqual({
    schedule: [],
    remove: [],
  })

  // Both bundles share slot and lead and so the identifier; only the comparison of members reveals
  // that the pending one is out of date.
  const other = ReminderPlanner.plan(
    desired([a, starting('c', kickOff)], [15]),
    pendingAfter([a, b]),
    now,
    false,
  )
  expect(other.schedule.map(({ members }) => members.map(({ key }) => key.eventId))).toEqual([['a', 'c']])

  // Ten minutes apart, so no two are bundled and 61 requests compete for 60 places. The latest,
  // `m60`, is cut.
  const many = Array.from({ length: 61 }, (_, i) => starting(`m${i}`, kickOff + i * 10 * MINUTE))
  const full = ReminderPlanner.plan(desired(many, [15]), {}, now, false).schedule
  expect([full.length, full.at(-1)?.identifier]).toEqual([60, 'rem:m59:15'])

  // At the very instant of firing, a request counts as fired and no longer as pending, so an empty
  // plan doesn't remove it.
  const due = kickOff - 15 * MINUTE
  expect(ReminderPlanner.plan([], pendingAfter([a]), due, false).remove).toEqual([])
  expect(Object.keys(ReminderPlanner.fired(pendingAfter([a]), due))).toEqual(['rem:a:15'])
})

it('lets a reminder rest while an estimate wanders by five minutes or less', () => {
  // The estimate must differ from the scheduled start, or the reminder doesn't count as estimated
  // and any shift would move it.
  const scheduledStart = kickOff - 10 * MINUTE
  const pending = pendingAfter([starting('a', scheduledStart, kickOff)])
  const planned = kickOff - 15 * MINUTE
  // Returns how far each sent request lies from the planned time, in minutes, followed by the
  // identifiers removed.
  const sent = (shift: number, at = now, resendAll = false) => {
    const moved = starting('a', scheduledStart, kickOff + shift * MINUTE)
    const wanted = desired([moved], [15], { now: at }, [], pending)
    const { schedule, remove } = ReminderPlanner.plan(wanted, pending, at, resendAll)
    return [...schedule.map(({ fireDate }) => (fireDate - planned) / MINUTE), ...remove]
  }
  // A shift of five is absorbed, six moves the request either way. Resending everything at a shift
  // of four repeats the old time, hence 0.
  expect([sent(5), sent(6), sent(-6), sent(4, now, true)]).toEqual([[], [6], [-6], [0]])

  // The new time has just passed, and the reminder has yet to fire.
  const justBefore = planned - MINUTE
  // Three minutes earlier is already past, but the pending time is held and nothing changes. Seven
  // is too far to hold, so the reminder drops out and its request is removed.
  expect([sent(-3, justBefore), sent(-7, justBefore)]).toEqual([[], ['rem:a:15']])
})
