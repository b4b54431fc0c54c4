import { beforeEach, expect, it } from 'vitest'
import { match } from '../../testing/match'
import { RecordingNotifier } from '../../testing/RecordingNotifier'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { AppSettings } from '../settings/AppSettings'
import { SnapshotState } from '../snapshot/SnapshotState'
import { DAY, MINUTE } from '../time/iso'
import { DigestScheduler } from './DigestScheduler'

/** Tuesday 20 October 2026. */
const tuesday = (hour: number, minute = 0) => Date.UTC(2026, 9, 20, hour, minute)
const registry = new RendererRegistry()
const result = match('football', 'finished', { startTime: tuesday(2) })
const fixture = match('football', 'scheduled', { id: 'fb:m:2', startTime: tuesday(20) + 7 * DAY })

let notifier: RecordingNotifier
let scheduler: DigestScheduler
let state: SnapshotState
let settings: AppSettings
let uses: string[]

beforeEach(() => {
  notifier = new RecordingNotifier()
  scheduler = new DigestScheduler({ notifier })
  uses = []
  scheduler.recordFeature = ({ kind }) => uses.push(kind)
  state = SnapshotState.make()
  settings = { ...AppSettings.make(), timeZoneId: 'UTC' }
  settings.digests = { ...settings.digests, weeklyEnabled: true, overnightEnabled: true }
})

/** What the notifier then holds: identifier and time. */
function sync(now: number, matches: Event[] = [result, fixture]) {
  const sound = ({ id }: Event) => (id === result.id ? 'horn' : undefined)
  scheduler.sync(matches, FollowsState.make(), settings, now, registry, {}, sound, state)
  return [...notifier.pending].map(([id, { fireDate }]) => `${id} ${new Date(fireDate).toISOString()}`)
}

it('keeps the next digest of each kind pending, and sends it again only when its words change', () => {
  expect(sync(tuesday(7))).toEqual([
    'digest:overnight:2026-10-20 2026-10-20T08:00:00.000Z',
    'digest:week:2026-10-26 2026-10-26T09:00:00.000Z',
  ])
  expect(notifier.pending.get('digest:overnight:2026-10-20')?.alert).toEqual({
    identifier: 'digest:overnight:2026-10-20',
    title: 'Overnight: 1 result',
    body: 'Northgate 0–0 Southport',
    timeSensitive: false,
    category: 'DIGEST',
    digest: 'overnight',
    sound: 'horn',
  })
  notifier.pending.clear()
  expect(sync(tuesday(7, 5))).toEqual([])
  expect(sync(tuesday(7, 10), [{ ...result, score: { home: 1, away: 0 } }, fixture])).toHaveLength(1)
})

it('waits for the end of quiet hours under the name of its day', () => {
  settings.quietHours = { enabled: true, startMinutes: 23 * 60, endMinutes: 9 * 60 }
  const held = 'digest:overnight:2026-10-20 2026-10-20T09:00:00.000Z'
  expect([sync(tuesday(7))[0], sync(tuesday(8, 30))[0]]).toEqual([held, held])
})

it('tells the results since the last digest or the last look', () => {
  sync(tuesday(7))
  notifier.fireDue(tuesday(8))
  sync(tuesday(8))
  expect([uses, state.lastOvernightAt]).toEqual([['digestSent'], tuesday(8)])
  expect(state.delivered.order).toEqual(['digest:overnight:2026-10-20'])
  const morning = match('football', 'finished', { id: 'fb:m:3', startTime: tuesday(9) })
  const next = 'digest:overnight:2026-10-21'
  sync(tuesday(12), [result, morning])
  expect(notifier.pending.get(next)?.alert.title).toBe('Overnight: 1 result')
  state.lastLookedAt = tuesday(12)
  sync(tuesday(12), [result, morning])
  expect(notifier.pending.has(next)).toBe(false)
})

it('tells the results of a digest that nobody was shown with the next one', () => {
  state.lastOvernightAt = tuesday(8) - DAY
  sync(tuesday(7))
  notifier.pending.clear()
  scheduler.noteMissed(['digest:overnight:2026-10-20'])
  sync(tuesday(10))
  expect([uses, state.lastOvernightAt, state.delivered.order]).toEqual([[], tuesday(8) - DAY, []])
  expect(notifier.pending.get('digest:overnight:2026-10-21')?.alert.body).toBe('Northgate 0–0 Southport')
})

it('takes the places that reminders and rewards leave', () => {
  const fireDate = tuesday(8) + 5 * MINUTE
  const reminders = Array.from({ length: 58 }, (_, i) => [i, { fireDate, members: [] }])
  state.scheduledReminders = Object.fromEntries(reminders)
  state.scheduledRewards = { 'reward:a': { campaignId: 'a', fireDate } }
  expect(sync(tuesday(7))).toEqual(['digest:overnight:2026-10-20 2026-10-20T08:00:00.000Z'])
  state.scheduledReminders = {}
  expect(sync(tuesday(7))).toHaveLength(2)
  settings.digests = { ...settings.digests, weeklyEnabled: false, overnightEnabled: false }
  expect([sync(tuesday(7)), state.scheduledDigests]).toEqual([[], {}])
})
