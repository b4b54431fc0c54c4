/*
 * Plays series of ticks against `DigestScheduler` and checks what the notifier holds, what was
 * delivered and what the snapshot remembers. `sync` makes one tick and passes on when the service
 * last answered, so calls within a test depend on their order. `start` stands for a restart: the
 * scheduler and its pending requests are new, while the snapshot stays. The tests with `SyncStage`
 * run the digests together with the rest of a tick.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { match, side } from '../../testing/match'
import { RecordingNotifier } from '../../testing/RecordingNotifier'
import { SyncStage } from '../../testing/SyncStage'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import { RendererRegistry } from '../renderers/RendererRegistry'
import { AppSettings } from '../settings/AppSettings'
import { ShieldState } from '../settings/ShieldState'
import { fileShown } from '../snapshot/fileShown'
import { SnapshotState } from '../snapshot/SnapshotState'
import { DAY, MINUTE } from '../time/iso'
import { DigestScheduler } from './DigestScheduler'

/** Tuesday 20 October 2026. */
const tuesday = (hour: number, minute = 0) => Date.UTC(2026, 9, 20, hour, minute)
const registry = new RendererRegistry()
/**
 * Ends at about 04:00 by the estimate for football, in time for the digest at 08:00.
 */
const result = match('football', 'finished', { startTime: tuesday(2) })
/**
 * Tuesday the 27th, inside the week that the plan of Monday the 26th covers.
 */
const fixture = match('football', 'scheduled', { id: 'fb:m:2', startTime: tuesday(20) + 7 * DAY })

let notifier: RecordingNotifier
let scheduler: DigestScheduler
let state: SnapshotState
let settings: AppSettings
let uses: string[]
let lastAnswerAt: number | undefined

/** The program starts, with what its last run left in the snapshot. */
function start() {
  // A new scheduler has an empty record of what it sent, so after a restart just the snapshot can
  // tell whether a digest was shown.
  notifier.pending.clear()
  scheduler = new DigestScheduler({ notifier })
  scheduler.recordFeature = ({ kind }) => uses.push(kind)
}

beforeEach(() => {
  notifier = new RecordingNotifier()
  uses = []
  lastAnswerAt = undefined
  start()
  state = SnapshotState.make()
  settings = { ...AppSettings.make(), timeZoneId: 'UTC' }
  settings.digests = { ...settings.digests, weeklyEnabled: true, overnightEnabled: true }
})

/** What the notifier then holds: identifier and time. */
function sync(now: number, matches: Event[] = [result, fixture], isAnswered = true) {
  const soundOf = ({ id }: Event) => (id === result.id ? 'horn' : undefined)
  const tick = { matches, follows: FollowsState.make(), settings, now, registry, catalogue: {}, soundOf }
  // Gets the time of the answer before this tick; the variable moves on only afterwards. On the
  // first tick of a test it is undefined, and then nothing can count as missed.
  scheduler.sync({ ...tick, lastAnswerAt: isAnswered ? lastAnswerAt : undefined }, state)
  if (isAnswered) lastAnswerAt = now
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
  // Emptied behind the scheduler's back, so whatever appears next was sent anew: nothing for the
  // same words, and the overnight digest alone once the score changes.
  notifier.pending.clear()
  expect(sync(tuesday(7, 5))).toEqual([])
  expect(sync(tuesday(7, 10), [{ ...result, score: { home: 1, away: 0 } }, fixture])).toHaveLength(1)
})

it('comes at its new hour, and after quiet hours, under the name of its day', () => {
  sync(tuesday(6))
  settings.digests = { ...settings.digests, overnightMinute: 7 * 60 }
  // The identifier carries the day and not the hour, so the new time replaces the pending request
  // instead of adding a second one.
  expect(sync(tuesday(6, 5))[0]).toBe('digest:overnight:2026-10-20 2026-10-20T07:00:00.000Z')
  settings.quietHours = { enabled: true, startMinutes: 23 * 60, endMinutes: 9 * 60 }
  const held = 'digest:overnight:2026-10-20 2026-10-20T09:00:00.000Z'
  // At 08:30 the chosen time, 07:00, has passed, but the digest is still due at 09:00. It is found
  // because the search starts a day back.
  expect([sync(tuesday(6, 10))[0], sync(tuesday(8, 30))[0]]).toEqual([held, held])
})

it('tells the results since the last digest or the last look', () => {
  sync(tuesday(7))
  notifier.fireDue(tuesday(8))
  // This tick finds the digest due and sent by this run, so it files it as shown at its own time.
  sync(tuesday(8))
  expect([uses, state.lastOvernightAt]).toEqual([['digestSent'], tuesday(8)])
  expect(state.delivered.order).toEqual(['digest:overnight:2026-10-20'])
  // Ends at about 11:00, after the digest of 08:00, so the next one tells this match and not the
  // earlier result again.
  const morning = match('football', 'finished', { id: 'fb:m:3', startTime: tuesday(9) })
  const next = 'digest:overnight:2026-10-21'
  sync(tuesday(12), [result, morning])
  expect(notifier.pending.get(next)?.alert.title).toBe('Overnight: 1 result')
  // A look at the program counts like a digest: with nothing finished since, tomorrow's has no
  // words and its request is withdrawn.
  state.lastLookedAt = tuesday(12)
  sync(tuesday(12), [result, morning])
  expect(notifier.pending.has(next)).toBe(false)
})

it.each<[string, Partial<AppSettings>, boolean]>([
  ['names', {}, true],
  [
    'leaves out, for who hides the semi-final,',
    { shield: ShieldState.make({ events: new Set(['semi']) }) },
    false,
  ],
  [
    'leaves out, for who hides the side that lost,',
    { shield: ShieldState.make({ follows: [{ kind: 'team', id: 'fb:tm:3' }] }) },
    false,
  ],
  ['leaves out, in “Just remind me”,', { spoilerMode: true }, false],
])('the week’s plan %s a final among the matches not to miss', (_, changes, isNamed) => {
  const loser = side('fb:tm:3', 'Eastham')
  // Northgate's semi-final, over just before the sides of the final were decided. Naming Northgate
  // in the final would tell who won it. The match still counts in the title in every case.
  state.baseline.semi = match('football', 'finished', { id: 'semi', away: loser, startTime: tuesday(2) })
  settings = { ...settings, ...changes }
  sync(tuesday(7), [{ ...fixture, stakes: ['final'], sidesDecidedAt: tuesday(4) }])
  const mustWatch = isNamed ? ['Must watch: Northgate v Southport (final)'] : []
  expect(notifier.pending.get('digest:week:2026-10-26')?.alert).toMatchObject({
    title: 'Your week: 1 match',
    body: ['1 football', ...mustWatch, 'Open My Week'].join('\n'),
  })
})

describe('a digest that nobody was shown', () => {
  // Empties the list as it reads, so each call shows what was delivered since the one before.
  const takeTold = () => notifier.delivered.splice(0).map(({ title, body }) => `${title} | ${body}`)
  const night = match('football', 'finished', { id: 'fb:m:4', startTime: tuesday(4) })
  // Both matches have the same sides and score, hence the repeated words.
  const late = ['Overnight: 2 results | Northgate 0–0 Southport · Northgate 0–0 Southport']

  it('is given on waking, also when there was nothing to tell as the computer fell asleep', () => {
    // Monday 23:00: no result is known, so no overnight digest gets scheduled. What later proves
    // it missed is the time of this answer, which lies before 08:00.
    sync(tuesday(-1), [fixture])
    // Without an answer on waking the results may be out of date, so the missed digest is held
    // back until the next tick that has one.
    expect(sync(tuesday(9, 40), [result, night, fixture], false)).toEqual([
      'digest:week:2026-10-26 2026-10-26T09:00:00.000Z',
    ])
    expect(takeTold()).toEqual([])
    sync(tuesday(9, 42), [result, night, fixture])
    expect([takeTold(), uses, state.lastOvernightAt]).toEqual([late, ['digestSent'], tuesday(9, 42)])
    sync(tuesday(9, 44), [result, night, fixture])
    expect(takeTold()).toEqual([])
  })

  it('is composed anew, whether the notifier missed it or the program was closed', () => {
    // Either way the scheduler no longer holds the digest as sent, while the snapshot still lists
    // it as scheduled. The late text includes `night`, which the first tick didn't know.
    for (const isMissed of [() => scheduler.noteMissed(['digest:overnight:2026-10-20']), start]) {
      state = SnapshotState.make()
      sync(tuesday(7))
      isMissed()
      sync(tuesday(8, 10), [result, night])
      expect(takeTold()).toEqual(late)
    }
  })

  it('is not given again after a restart if it was shown', () => {
    sync(tuesday(7))
    // Puts the digest in the snapshot's log, which outlives the restart. The scheduler then files
    // it under 08:00, when it was due, and not under the 08:10 of the tick.
    fileShown(state, 'digest:overnight:2026-10-20')
    start()
    sync(tuesday(8, 10))
    expect([takeTold(), uses, state.lastOvernightAt]).toEqual([[], ['digestSent'], tuesday(8)])
  })

  it('waits for the end of quiet hours, but not for another day', () => {
    settings.quietHours = { enabled: true, startMinutes: 9 * 60, endMinutes: 11 * 60 }
    // Keeps Tuesday's early result within reach of Wednesday's digest. Without it that digest
    // would look back one day from its own time, to Tuesday 08:00, and find nothing.
    state.lastOvernightAt = tuesday(8) - DAY
    const held = 'digest:overnight:2026-10-20 2026-10-20T11:00:00.000Z'
    sync(tuesday(7))
    start()
    // At 10:00 the last answer, from 07:00, shows that the digest was missed. At 10:05 the last
    // answer is newer than 08:00, and the time kept in the snapshot, 11:00, is what holds it.
    expect([sync(tuesday(10))[0], sync(tuesday(10, 5))[0], takeTold()]).toEqual([held, held, []])
    start()
    // Wednesday 07:59: Tuesday's digest was never shown, but its day is over.
    sync(tuesday(8) + DAY - MINUTE)
    expect(takeTold()).toEqual([])
    expect(notifier.pending.get('digest:overnight:2026-10-21')?.alert.body).toBe('Northgate 0–0 Southport')
  })

  it('is none whose hour was moved to one that has passed', () => {
    sync(tuesday(7))
    settings.digests = { ...settings.digests, overnightMinute: 6 * 60 }
    // The last answer, 07:00, is later than the new time of 06:00, and the snapshot still has
    // 08:00, which is ahead. Neither speaks for a missed digest, so moving the hour doesn't set
    // one off.
    expect([sync(tuesday(7, 5))[0], takeTold()]).toEqual([
      'digest:week:2026-10-26 2026-10-26T09:00:00.000Z',
      [],
    ])
  })

  it('is the week’s plan on its day alone', () => {
    const monday = tuesday(9) - DAY
    const next = { ...fixture, startTime: tuesday(20) }
    // Begins at 09:30, between the chosen hour and the late plan at 10:00. A late plan counts from
    // when it is given, so this match is no longer in it.
    const begun = { ...fixture, id: 'fb:m:5', startTime: monday + 30 * MINUTE }
    sync(monday - 60 * MINUTE, [next, begun])
    start()
    sync(monday + 60 * MINUTE, [next, begun])
    expect(takeTold()).toEqual(['Your week: 1 match | 1 football\nOpen My Week'])
    state = SnapshotState.make()
    // By this answer the plan was missed, so its day being over is the one thing that keeps it
    // back on Tuesday.
    lastAnswerAt = monday - 60 * MINUTE
    sync(monday + DAY, [next])
    expect(takeTold()).toEqual([])
  })
})

it('tells the night’s results to a computer that sleeps past the hour every day', async () => {
  const northgate = FollowedTeam.make({
    id: 'fb:tm:1',
    name: 'Northgate',
    sport: 'football',
    alertKinds: new Set(),
  })
  const stage = new SyncStage({ teams: [northgate] }, undefined, tuesday(-1))
  stage.change({ ...settings, digests: { ...settings.digests, weeklyEnabled: false } })
  await stage.tickAfter()
  // One entry for each morning; football is muted on the third, which leaves nothing to tell.
  for (const [day, told] of [['Overnight: 1 result'], ['Overnight: 1 result'], []].entries()) {
    if (told.length === 0) stage.change({ mutedSports: new Set(['football']) })
    const ended = match('football', 'finished', { id: `fb:m:${day}`, startTime: tuesday(2) + day * DAY })
    stage.service.teams['fb:tm:1'] = { last: [ended] }
    // Ten hours from 23:00 lead to 09:00, past the digest's hour with no tick in between. The
    // fourteen hours further down complete the day.
    await stage.tickAfter(10 * 60 * 60)
    expect(stage.takeTold()).toEqual(told)
    await stage.tickAfter(14 * 60 * 60)
  }
})

it('names a result that was told by itself just now', async () => {
  const teams = [
    FollowedTeam.make({ id: 'fb:tm:1', name: 'N', sport: 'football', alertKinds: new Set(['fullTime']) }),
  ]
  const stage = new SyncStage({ teams }, undefined, tuesday(7, 59))
  stage.change({ ...settings, digests: { ...settings.digests, weeklyEnabled: false } })
  // Ends at about 07:50 by the estimate, so it falls before the digest although the service
  // reports it finished only after 08:00.
  const startTime = tuesday(5, 50)
  for (const phase of ['live', 'finished'] as const) {
    stage.service.live = [match('football', phase, { startTime })]
    await stage.tickAfter(50)
  }
  expect(stage.takeTold()).toEqual(['⚽ Full time — Northgate 0–0 Southport', 'Overnight: 1 result'])
})

it('takes the places that reminders and rewards leave', () => {
  const fireDate = tuesday(8) + 5 * MINUTE
  // With the reward below, these leave one place under the limit. It goes to the digest that fires
  // first, the overnight one.
  const reminders = Array.from({ length: 58 }, (_, i) => [i, { fireDate, members: [] }])
  state.scheduledReminders = Object.fromEntries(reminders)
  state.scheduledRewards = { 'reward:a': { campaignId: 'a', fireDate } }
  expect(sync(tuesday(7))).toEqual(['digest:overnight:2026-10-20 2026-10-20T08:00:00.000Z'])
  state.scheduledReminders = {}
  expect(sync(tuesday(7))).toHaveLength(2)
  settings.digests = { ...settings.digests, weeklyEnabled: false, overnightEnabled: false }
  // Turning both off withdraws the requests and clears them from the snapshot too, so no later
  // tick files them as shown.
  expect([sync(tuesday(7)), state.scheduledDigests]).toEqual([[], {}])
})
