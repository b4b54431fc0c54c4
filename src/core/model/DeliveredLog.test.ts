/*
 * Checks that the log of told identifiers stays within its capacity, drops the oldest first, and
 * can tell quiet entries from shown ones.
 */
import { expect, it } from 'vitest'
import { DeliveredLog } from './DeliveredLog'

const logOf = (...identifiers: string[]) => DeliveredLog.decodeOrThrow(identifiers)

it('keeps the 5,000 newest, each since it was first told', () => {
  // Of a0 to a5999 decoding keeps the last 5,000, so a1000 is now the oldest.
  const log = logOf(...Array.from({ length: 6000 }, (_, i) => `a${i}`))
  expect([DeliveredLog.count(log), log.order[0]]).toEqual([5000, 'a1000'])
  // Inserting it again doesn't renew its place, so the next new identifier pushes out a1000 and
  // not a1001.
  DeliveredLog.insert(log, 'a1000')
  DeliveredLog.insert(log, 'new')
  expect(['a1000', 'a1001', 'new'].map((id) => DeliveredLog.contains(log, id))).toEqual([false, true, true])
  expect(DeliveredLog.encode(log)).toEqual(log.order)
  expect(DeliveredLog.decode(['a', 1])).toBeUndefined()
})

it('knows the banners that nobody saw, and forgets what may be told again', () => {
  const banner = (goals: string) => `fb:m:1:goal:score-${goals}@63'`
  // A quiet banner leaves a second identifier with a suffix beside its own; home2 has none and so
  // counts as shown.
  const log = logOf(banner('home1'), `${banner('home1')}:quiet`, banner('away1'), banner('home2'))
  expect(['home1', 'home2'].map((goals) => DeliveredLog.isQuiet(log, banner(goals)))).toEqual([true, false])

  DeliveredLog.removeAll(log, (identifier) => identifier.includes('home'))
  expect(log).toEqual(logOf(banner('away1')))
})
