/*
 * Drives the scheduler by a hand-moved clock, so that firing, lateness and the one armed timer can
 * be checked without real waiting. What fires or is missed lands in `told` with its lateness in
 * seconds, which the tests compare with the requests still pending and the timers due.
 */
import { beforeEach, expect, it } from 'vitest'
import { DAY, MINUTE } from '../../core/time/iso'
import { HandClock } from '../../testing/HandClock'
import { ToastScheduler } from './ToastScheduler'

const start = Date.UTC(2026, 9, 17, 9)
let clock: HandClock
let told: string[]
let scheduler: ToastScheduler<string>
/** Runs before a request counts as shown. */
let onFire: (payload: string) => void

beforeEach(() => {
  clock = new HandClock(start)
  told = []
  onFire = () => {}
  scheduler = new ToastScheduler({
    now: clock.now,
    schedule: clock.schedule,
    graceMs: 5 * MINUTE,
    // The hook runs first, so a request whose hook throws leaves no entry in `told`.
    onFire: (_, payload, late) => {
      onFire(payload)
      told.push(`${payload} +${late / 1000}`)
    },
    onMiss: (identifier, payload, late) => told.push(`missed ${identifier} ${payload} +${late / 1000}`),
  })
})

it('fires each request at its instant, equal ones in the order asked for, over one timer', () => {
  scheduler.schedule('b', start + 2 * MINUTE, 'first b')
  scheduler.schedule('a', start + MINUTE, 'a')
  scheduler.schedule('c', start + 2 * MINUTE, 'c')
  expect(scheduler.pendingIdentifiers()).toEqual(['a', 'b', 'c'])
  // Asking again gives b a later sequence number than c, so at their shared instant c now goes
  // first.
  scheduler.schedule('b', start + 2 * MINUTE, 'b')
  scheduler.schedule('d', start + 3 * MINUTE, 'd')
  scheduler.remove(['d', 'nobody'])
  expect([scheduler.pendingIdentifiers(), scheduler.has('d'), clock.due]).toEqual([
    ['a', 'c', 'b'],
    false,
    [start + MINUTE],
  ])
  clock.advance(60)
  expect([told, scheduler.fireDate('c')]).toEqual([['a +0'], start + 2 * MINUTE])
  clock.advance(60)
  expect([told, clock.due]).toEqual([['a +0', 'c +0', 'b +0'], []])
})

it('takes an instant a second past for now, and drops an older one with what stood under its name', () => {
  scheduler.schedule('a', start + MINUTE, 'old')
  // Exactly 1000 ms late is still within the tolerance and fires at once; 1001 ms is a miss, which
  // also removes the pending a.
  scheduler.schedule('b', start - 1000, 'b')
  scheduler.schedule('a', start - 1001, 'a')
  expect([told, scheduler.pendingIdentifiers(), clock.due]).toEqual([['b +1', 'missed a a +1.001'], [], []])
})

it('shows after a sleep what is late by no more than the grace', () => {
  scheduler.schedule('a', start + MINUTE, 'a')
  scheduler.schedule('c', start + 3 * MINUTE, 'c')
  scheduler.schedule('b', start + 2 * MINUTE, 'b')
  // At minute 7 the requests are 6, 5 and 4 minutes late. Five equals the grace and still fires.
  clock.jumpTo(start + 7 * MINUTE)
  scheduler.rearm()
  expect(told).toEqual(['missed a a +360', 'b +300', 'c +240'])
})

it('reaches a far instant in several waits', () => {
  scheduler.schedule('a', start + 30 * DAY, 'a')
  // One wait is capped at 24 days, so the second timer covers the remaining 6.
  expect(clock.due).toEqual([start + 24 * DAY])
  clock.advance(30 * 86_400)
  expect([told, clock.timersSet]).toEqual([['a +0'], 2])
})

it('bears with requests that change the others, or fail', () => {
  for (const name of ['a', 'b', 'c']) scheduler.schedule(name, start + MINUTE, name)
  onFire = (payload) => {
    if (payload !== 'a') return
    scheduler.remove(['b'])
    scheduler.schedule('d', start + MINUTE, 'd')
    throw new Error('no desktop')
  }
  clock.jumpTo(start + MINUTE)
  scheduler.rearm()
  // The pass works on a list taken beforehand: b is skipped as removed, while d, added meanwhile,
  // needs a new timer with no wait.
  expect([told, clock.due]).toEqual([['c +0'], [start + MINUTE]])
  clock.advance(0)
  expect(told).toEqual(['c +0', 'd +0'])
  scheduler.schedule('e', start + DAY, 'e')
  scheduler.clear()
  expect([scheduler.pendingIdentifiers(), clock.due]).toEqual([[], []])
})
