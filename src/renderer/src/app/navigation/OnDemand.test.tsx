// @vitest-environment happy-dom
import { act, cleanup, render } from '@testing-library/react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type Load, OnDemand } from './OnDemand'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  cleanup()
  vi.useRealTimers()
})

/**
 * The async timer call also lets promise callbacks run between timers, and `act` draws what they
 * changed.
 */
const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
/**
 * Each use makes a new function, and `OnDemand` remembers views by their load function, so no test
 * meets a view that is already loaded.
 */
const after =
  (ms: number, end: () => () => string): Load<object> =>
  () =>
    new Promise((resolve) => setTimeout(resolve, ms)).then(end)

test('a view that is long in coming says so, and a quick one only comes', async () => {
  const { container, rerender } = render(<OnDemand load={after(499, () => () => 'Quick')} props={{}} />)
  const seen = [container.textContent]
  const see = async (ms: number) => {
    await pass(ms)
    seen.push(container.textContent)
  }
  // The view arrives at 499 ms, one before the sign is due at 500.
  await see(498)
  await see(1)
  // A new load starts the wait afresh: empty at 499 ms, "Loading" at 500, the view at 3000.
  rerender(<OnDemand load={after(3000, () => () => 'Slow')} props={{}} />)
  await see(499)
  await see(1)
  await see(2500)
  expect(seen).toEqual(['', '', 'Quick', '', 'Loading', 'Slow'])
})

test('one that fails, or that nobody waits for, says nothing', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const failing = after(900, () => {
    throw new Error('gone')
  })
  const { container, rerender } = render(<OnDemand load={failing} props={{}} />)
  // The sign came at 500 ms, and the failure at 900 must have taken it away.
  await pass(1000)
  expect(container.textContent).toBe('')
  rerender(<OnDemand load={after(900, () => () => 'Form')} props={{}} isExtra />)
  // Past the 500 ms at which an ordinary view would show the sign.
  await pass(800)
  expect(container.textContent).toBe('')
  warn.mockRestore()
})
