/*
 * Checks what happens to reminders that fell due while nobody could be shown them. Most cases use
 * `Evening`, which plays a whole night and lists what was heard; those that depend on failed
 * fetches or a jumping clock use `SyncStage` and step the engine tick by tick. The common thread
 * is that a missed reminder is told at most once, with the time that is really left, and only if
 * the match still deserves one.
 */
import { expect, it } from 'vitest'
import { berlin as at, Evening } from '../../testing/Evening'
import { kickOff, match, side } from '../../testing/match'
import { SyncStage } from '../../testing/SyncStage'
import { FollowedEvent } from '../follows/FollowedEvent'
import { FollowedTeam } from '../follows/FollowedTeam'
import { FollowsState } from '../follows/FollowsState'
import type { Event } from '../model/Event'
import type { AppSettings } from '../settings/AppSettings'
import { ShieldState } from '../settings/ShieldState'
import { MINUTE } from '../time/iso'

/**
 * With no alert kinds, the lists compared below hold reminders alone.
 */
const northgate = FollowedTeam.make({
  id: 'fb:tm:1',
  name: 'Northgate',
  sport: 'football',
  alertKinds: new Set(),
})
const follows = FollowsState.make({ teams: [northgate] })
const tonight = match('football', 'scheduled', { startTime: at(24, 20) })
/**
 * For 20:00 these leads mean 19:45 and 19:00.
 */
const defaultReminderRule = { enabled: true, leads: [{ minutes: 15 }, { minutes: 60 }] }

/** What is heard of one match at 20:00 whose reminders, an hour and a quarter before it, nobody could be shown. */
function heardOn(waking: number, settings: Partial<AppSettings> = {}, copy: Event = tonight, closes = false) {
  // The order matters: the reminders are planned with the original match and settings, the clock
  // stops at 18:50, before either is due, and only then do the changes arrive. Going on to noon
  // the next day shows that nothing is repeated later.
  const evening = new Evening(at(24, 18), follows, { defaultReminderRule })
  evening.serve(tonight)
  evening.turnTo(at(24, 18, 50))
  evening.settings.settings = { ...evening.settings.settings, ...settings }
  evening.serve(copy)
  if (closes) evening.closeUntil(waking)
  else evening.sleepUntil(waking)
  evening.turnTo(at(25, 12))
  return evening.heard
}

it('reminds late, once and of the time that is left, when the computer slept or the program was closed', () => {
  const late = ['Sat 24 Oct 19:51 | Northgate v Southport kicks off at 20:00 (in 9 min) | First League']
  // At 19:51 both reminders are overdue, and they become one alert with 9 minutes left.
  expect(heardOn(at(24, 19, 51))).toEqual(late)
  expect(heardOn(at(24, 19, 51), {}, tonight, true)).toEqual(late)
  // At 19:40 only the 19:00 reminder was missed. It is told with 20 minutes left, and the one for
  // 19:45 still comes on time.
  expect(heardOn(at(24, 19, 40))).toEqual([
    'Sat 24 Oct 19:40 | Northgate v Southport kicks off at 20:00 (in 20 min) | First League',
    'Sat 24 Oct 19:45 | Northgate v Southport kicks off at 20:00 (in 15 min) | First League',
  ])
})

it('keeps its words where the desktop still shows it by itself', () => {
  // Four minutes overdue, the alert keeps the words it was planned with, while six minutes
  // overdue, as in the test above, it is worded anew.
  expect(heardOn(at(24, 19, 49)).at(-1)).toBe(
    'Sat 24 Oct 19:49 | Northgate v Southport kicks off at 20:00 (in 15 min) | First League',
  )
})

// Each row wakes while the 19:45 reminder is overdue, with one reason for silence. Quiet hours
// from 1190 begin at 19:50, one minute before waking. In New York 19:51 in Berlin is 13:51, inside
// 830 to 840, which is 13:50 to 14:00, so the chosen zone must be the one that counts.
it.each<[string, number, Partial<AppSettings>, Event?]>([
  ['for a match that has begun', at(24, 20, 1), {}],
  ['for one that was called off', at(24, 19, 51), {}, { ...tonight, status: { phase: 'postponed' } }],
  ['in quiet hours', at(24, 19, 51), { quietHours: { enabled: true, startMinutes: 1190, endMinutes: 420 } }],
  [
    'in the quiet hours of another zone',
    at(24, 19, 51),
    { timeZoneId: 'America/New_York', quietHours: { enabled: true, startMinutes: 830, endMinutes: 840 } },
  ],
  ['for a muted match', at(24, 19, 51), { mutedUntil: { [tonight.id]: at(25, 12) } }],
  [
    'for one to watch later',
    at(24, 19, 51),
    { shield: ShieldState.make({ catchUp: new Set([tonight.id]) }) },
  ],
])('is silent %s', (_, waking, settings, copy) => expect(heardOn(waking, settings, copy)).toEqual([]))

// The new start puts the hour's reminder at 19:30, already missed, and the other at 20:15, still
// ahead. So one comes late with 39 minutes left and one on time.
it('keeps to the rule for a match that moved meanwhile', () => {
  expect(heardOn(at(24, 19, 51), {}, { ...tonight, startTime: at(24, 20, 30) })).toEqual([
    'Sat 24 Oct 19:51 | Northgate v Southport kicks off at 20:30 (in 39 min) | First League',
    'Sat 24 Oct 20:15 | Northgate v Southport kicks off at 20:30 (in 15 min) | First League',
  ])
})

it('announces together, late, what would have been announced together', () => {
  const evening = new Evening(at(24, 18), follows, {})
  const other = { ...tonight, id: 'fb:m:2', away: side('fb:tm:3', 'Milford') }
  evening.serve(tonight, other)
  // One tick plans the shared reminder before the sleep; without it nothing would have been
  // missed.
  evening.tick()
  evening.sleepUntil(at(24, 19, 51))
  evening.turnTo(at(24, 21))
  expect(evening.heard).toEqual([
    'Sat 24 Oct 19:51 | 2 matches at 20:00 | Northgate v Southport, Northgate v Milford',
  ])
})

// Columns are minutes slept, the expected polling interval, the delay of the start and the minutes
// left when told. In the first row the clock goes from 14:00 to 14:50, the next tick is 14:51, and
// 15:05 is 14 minutes off. In the second it is 15:05 and the start is 15:15, so 10 remain.
it.each([
  ['whether the match is still on', 50, 60, 5, 14],
  ['whether a match that should have begun is late', 64, 10, 15, 10],
])('waits until the service has told %s', async (_, slept, interval, delay, left) => {
  const stage = new SyncStage({ events: [FollowedEvent.from(match())] }, undefined, kickOff - 60 * MINUTE)
  const { service, engine, notifier } = stage
  service.matches = [match()]
  await stage.tickAfter()
  // Stands for a desktop that no longer holds the request, so the engine has to tell the reminder
  // itself.
  notifier.pending.clear()
  engine.noteMissed(['rem:fb:m:1:15'])
  // The new start is already on the service, but the failing request keeps it from the engine,
  // which must stay silent rather than remind of 15:00.
  service.failures = { events: 503 }
  service.matches = [match('football', 'scheduled', { startTime: kickOff + delay * MINUTE })]
  await stage.tickAfter(slept * 60)
  expect([stage.takeTold(), engine.currentInterval()]).toEqual([[], interval])
  service.failures = {}
  await stage.tickAfter(60)
  await stage.tickAfter(60)
  const start = `15:${String(delay).padStart(2, '0')}`
  // The move is told first, and the reminder then names the new start.
  expect(stage.takeTold()).toEqual([
    `Moved: Northgate v Southport now ${start} (was 15:00)`,
    `Northgate v Southport kicks off at ${start} (in ${left} min)`,
  ])
})

it('never repeats what was shown just before the program ended', () => {
  const evening = new Evening(at(24, 18), follows, {})
  evening.serve(tonight)
  evening.tick()
  // The reminder falls due at 19:45, just before the program closes for a minute. One alert in
  // total means the restart did not take it for missed.
  evening.offlineUntil(at(24, 19, 45))
  evening.closeUntil(at(24, 19, 46))
  evening.turnTo(at(24, 20) - MINUTE)
  expect(evening.heard.length).toBe(1)
})

it('reminds late, too, where the clock went on and no timer counted it', async () => {
  const stage = new SyncStage({ events: [FollowedEvent.from(match())] }, undefined, kickOff - 60 * MINUTE)
  const { service, engine, notifier, clock } = stage
  service.matches = [match()]
  await stage.tickAfter()
  // As the desktop's does, whose own timer would come too late.
  const wake = () => {
    // Reads the pending request without a check, so the first tick must have planned it.
    const isDue = notifier.pending.get('rem:fb:m:1:15')!.fireDate < clock.now()
    if (isDue) engine.noteMissed(['rem:fb:m:1:15'])
  }
  Object.assign(notifier, { wake })
  // Moves the clock to 14:54 in one leap, nine minutes past the reminder's time. The further tick
  // a minute later proves that it is told only once.
  clock.jumpTo(kickOff - 6 * MINUTE)
  await engine.tick()
  await stage.tickAfter(60)
  expect(stage.takeTold()).toEqual(['Northgate v Southport kicks off at 15:00 (in 6 min)'])
})
