/*
 * Drives the scheduler through real planning code and reads two results: what the recording
 * notifier still has pending, and what the snapshot state says was scheduled or delivered.
 * Successive syncs within a test share one scheduler and one state, so each call sees what the
 * previous one filed. Time moves only through the `now` argument, and the tests pick it relative
 * to a kick-off at 15:00. Most expectations rest on a reminder 15 minutes before the start, which
 * is why fire dates are written as offsets from kick-off.
 */
import { beforeEach, expect, it } from 'vitest'
import { kickOff, match, side } from '../../testing/match'
import { RecordingNotifier } from '../../testing/RecordingNotifier'
import { FollowedCompetition } from '../follows/FollowedCompetition'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { ReminderLead } from '../model/ReminderLead'
import { ReminderRule } from '../model/ReminderRule'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { AppSettings } from '../settings/AppSettings'
import { SnapshotState } from '../snapshot/SnapshotState'
import { DAY, MINUTE } from '../time/iso'
import { ReminderScheduler } from './ReminderScheduler'

/**
 * Both competitions alert at the highest level used here, so matches of either league are covered
 * without following a team.
 */
const follows = FollowsState.make({
  competitions: ['fb:lg:1', 'es:lg:1'].map((id) =>
    FollowedCompetition.make({ id, name: 'First League', sport: 'football', level: 'everyMoment' }),
  ),
})
const registry = new RendererRegistry()
/**
 * Two hours early, so that reminders at 15 minutes and at the start are both still ahead on a
 * first sync.
 */
const start = kickOff - 120 * MINUTE
const football = match()

let notifier: RecordingNotifier
let scheduler: ReminderScheduler
let state: SnapshotState
let settings: AppSettings

// The scheduler remembers a requested resend and the state remembers deliveries, so both must be
// new for each test. Settings are copied because the first test assigns to their fields.
beforeEach(() => {
  notifier = new RecordingNotifier()
  scheduler = new ReminderScheduler({ notifier, region: () => 'DE' })
  state = SnapshotState.make()
  settings = { ...AppSettings.make(), timeSensitive: true }
})

const sync = (matches: Event[], now = start) =>
  scheduler.sync(matches, follows, settings, now, {}, registry, 'twentyFourHour', state)

it('words one reminder for its match, and a bundle for the week', () => {
  // Two leads give each start two requests: one bundle pair for the football matches and one pair
  // for the series, four alerts in all.
  settings.defaultReminderRule = ReminderRule.make([ReminderLead.atStart, ReminderLead.fifteenMinutes], true)
  settings.sportSounds = { football: 'horn' }
  const stream = { url: 'https://www.twitch.tv/cup', official: true, main: true }
  const estimate = (startTime: number) =>
    ({ startTime, confidence: 'high', basis: 'predecessor', at: start }) as const
  const series = match('esports', 'scheduled', {
    startTime: kickOff + DAY,
    streams: [stream],
    estimate: estimate(kickOff + DAY + 30 * MINUTE),
  })
  // Published an hour before the other match but estimated two minutes after it. The estimate
  // decides the grouping, so the two share a bundle.
  const second = {
    ...football,
    id: 'fb:m:2',
    home: side('fb:tm:3', 'Eastham'),
    startTime: kickOff - 60 * MINUTE,
    estimate: estimate(kickOff + 2 * MINUTE),
  }
  sync([football, second, series])
  // Identifiers count in minutes, so the bundle for the 15-minute lead carries `slot - 15` and the
  // one at the start carries `slot`.
  const slot = kickOff / MINUTE
  const alerts = [...notifier.pending.values()].map(({ alert }) => alert)
  expect(alerts.map(({ identifier, timeSensitive }) => [identifier, timeSensitive])).toEqual([
    [`bundle:${slot - 15}:15`, false],
    [`bundle:${slot}:0`, true],
    ['rem:es:m:1:15', false],
    ['rem:es:m:1:0', true],
  ])
  // The title speaks of 15:00, yet `weekTime` is the earliest published start, 14:00. The horn
  // comes from the first member's sport.
  expect(alerts[0]).toEqual({
    identifier: `bundle:${slot - 15}:15`,
    title: '2 matches at 15:00',
    body: 'Northgate v Southport, Eastham v Southport',
    timeSensitive: false,
    category: 'BUNDLE',
    weekTime: second.startTime,
    sound: 'horn',
  })
  // The series is published for 15:00 the next day and estimated 30 minutes later, hence "about
  // 15:30".
  expect(alerts[2]).toMatchObject({
    body: 'First League · about 15:30 · Twitch · Source: PandaScore',
    eventId: 'es:m:1',
    category: 'REMINDER_WATCH',
    subtitle: 'Esports',
    watchURL: stream.url,
  })
})

it('tells what fired once, and files every member as told', () => {
  const second = { ...football, id: 'fb:m:2' }
  sync([football, second])
  const fireDate = kickOff - 15 * MINUTE
  const fired = { lead: { minutes: 15 }, fireDate, bundled: true }
  // The second sync no longer receives match 2, so its entry comes back without a start time; the
  // fired reminder itself is not lost.
  expect(sync([football], fireDate)).toEqual([
    { ...fired, eventId: 'fb:m:1', startTime: kickOff },
    { ...fired, eventId: 'fb:m:2' },
  ])
  // The bundle is filed before its members. The member names keep each match from being reminded
  // again by itself, which the third sync confirms.
  expect(state.delivered.order).toEqual([`bundle:${fireDate / MINUTE}:15`, 'rem:fb:m:1:15', 'rem:fb:m:2:15'])
  expect([sync([football, second], fireDate), state.scheduledReminders]).toEqual([[], {}])
})

it('still announces matches that join a slot after its bundle fired', () => {
  const at = (id: string, minutes: number) => ({ ...football, id, startTime: kickOff + minutes * MINUTE })
  const first = [at('a', 0), at('b', 0)]
  sync(first)
  const moved = [...first, at('c', 4), at('d', 4)]
  // Matches c and d start at kick-off plus 4, so their reminder is due at minus 11. At minus 14
  // that is still three minutes ahead, and a and b must not be announced again with them.
  sync(moved, kickOff - 14 * MINUTE)
  const [pending] = notifier.pending.values()
  expect([pending?.alert.body, pending?.fireDate]).toEqual([
    'Northgate v Southport, Northgate v Southport',
    kickOff - 11 * MINUTE,
  ])
  expect(Object.values(state.scheduledReminders)[0]?.members.map(({ eventId }) => eventId)).toEqual([
    'c',
    'd',
  ])
})

it('sends a pending reminder again only when asked or when its match changes', () => {
  // Emptying the notifier first makes the count show only what this sync sent; the state still
  // holds the earlier schedule.
  const sent = (matches: Event[]) => {
    notifier.pending.clear()
    sync(matches)
    return notifier.pending.size
  }
  expect([sent([football]), sent([football])]).toEqual([1, 0])
  scheduler.resendOnNextSync()
  // The request to resend is used up by one sync, so the second count is zero again.
  expect([sent([football]), sent([football])]).toEqual([1, 0])
  expect(sent([{ ...football, startTime: kickOff + MINUTE }])).toBe(1)
  // Calls `sync` directly, since `sent` would empty the notifier itself and hide whether the
  // postponed match's request was really withdrawn.
  sync([{ ...football, status: { phase: 'postponed' } }])
  expect([notifier.pending.size, state.scheduledReminders]).toEqual([0, {}])
})

it('notes a week without planning, and clears away the requests of earlier versions', () => {
  // Entry b is already due at `start` and is filed as delivered; a lies a minute ahead and is only
  // withdrawn.
  state.scheduledSoon = { b: start, a: start + MINUTE }
  notifier.schedule({ identifier: 'soon:a', title: '', body: '', timeSensitive: false, category: 'MATCH' }, 0)
  sync([])
  expect([notifier.pending.size, state.scheduledSoon, state.delivered.order]).toEqual([0, {}, ['soon:b']])
  const week = start + 7 * DAY
  // Exactly one horizon after the last sync leaves no gap; one second more does.
  sync([], week)
  expect(state.planningGap).toBeUndefined()
  sync([], week + 7 * DAY + 1)
  expect(state.planningGap).toEqual({ from: week, to: week + 7 * DAY + 1 })
})
