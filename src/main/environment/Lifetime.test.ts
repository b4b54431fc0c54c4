/*
 * Runs a lifetime on a hand-driven clock and checks that a stop ends what is still open, while
 * sleeps and timers that finished earlier keep their outcome.
 */
import { expect, it } from 'vitest'
import { CancellationError } from '../../core/desktop/timers'
import { HandClock } from '../../testing/HandClock'
import { Lifetime } from './Lifetime'

it('ends every sleep and timer it handed out, and hands out none after', async () => {
  const clock = new HandClock(0)
  const lifetime = new Lifetime(clock)
  const { sleeper, schedule } = lifetime
  const rings: string[] = []
  // Fires at 5 and asks for a second timer, due at 10. The stop at 8 falls between the two, so the
  // inner ring never happens.
  schedule(5, () => schedule(5, () => rings.push('from a timer')))
  schedule(1, () => rings.push('first'))
  schedule(1, () => rings.push('cancelled'))()

  const caller = new AbortController()
  const sleeps = [sleeper.sleep(3, 0), sleeper.sleep(9, 0, caller.signal), sleeper.sleep(9, 0)]
  // Gathered before anything fails, so that no rejection goes unhandled.
  const outcomes = Promise.allSettled(sleeps)
  await clock.run(4)
  caller.abort()
  await expect(sleeps[1]).rejects.toThrow(CancellationError)
  await clock.run(4)

  lifetime.stop()
  schedule(0, () => rings.push('late'))
  await expect(sleeper.sleep(0, 0)).rejects.toThrow(CancellationError)
  await clock.run(60)
  expect((await outcomes).map(({ status }) => status)).toEqual(['fulfilled', 'rejected', 'rejected'])
  expect([rings, clock.due]).toEqual([['first'], []])
})
