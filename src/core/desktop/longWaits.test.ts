/*
 * Runs `longWaits` over a real `setTimeout` under fake time, to show that long waits ring once and
 * leave no timer behind.
 */
import { expect, it, vi } from 'vitest'
import { longWaits } from './longWaits'
import type { Schedule } from './timers'

const timer: Schedule = (seconds, run) => {
  const id = setTimeout(run, Math.max(0, seconds) * 1000)
  return () => clearTimeout(id)
}

it('waits for months, once, and can be called off at any time', () => {
  vi.useFakeTimers()
  try {
    const day = 86_400
    const rings: string[] = []
    const schedule = longWaits(timer)
    schedule(60 * day, () => rings.push('in 60 days'))
    schedule(-1, () => rings.push('now'))
    const cancel = schedule(60 * day, () => rings.push('never'))
    vi.advanceTimersByTime(59 * day * 1000)
    expect(rings).toEqual(['now'])
    // 60 days are 5,184,000 seconds: two full waits of 2,147,483 and a third of 889,034. Day 59
    // falls in the third, so cancelling must reach the timer then running.
    cancel()
    vi.advanceTimersByTime(2 * day * 1000)
    expect(rings).toEqual(['now', 'in 60 days'])
    expect(vi.getTimerCount()).toBe(0)
  } finally {
    vi.useRealTimers()
  }
})
