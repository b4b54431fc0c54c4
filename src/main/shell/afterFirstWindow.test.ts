/*
 * Checks with a bare event emitter and fake time that the core starts exactly once, whether the
 * window shows, closes first, never shows or isn't there.
 */
import { EventEmitter } from 'node:events'
import { afterEach, expect, it, vi } from 'vitest'
import { afterFirstWindow } from './afterFirstWindow'

afterEach(() => {
  vi.useRealTimers()
})

it.each([
  ['shows', ['show', 'show', 'closed'], 1],
  ['goes before', ['closed'], 1],
  ['never shows', [], 0],
])('starts the core once when the first window %s', (_, events, startedBy) => {
  vi.useFakeTimers()
  const window = new EventEmitter()
  const start = vi.fn()
  afterFirstWindow(window as never, start)
  expect(start).not.toHaveBeenCalled()
  for (const event of events) window.emit(event)
  // The wait is 3000 ms: at 2999 only an event can have started the core, and the last millisecond
  // must not start it twice.
  vi.advanceTimersByTime(2999)
  expect(start).toHaveBeenCalledTimes(startedBy)
  vi.advanceTimersByTime(1)
  expect(start).toHaveBeenCalledTimes(1)
})

it('starts the core at once without a window', () => {
  const start = vi.fn()
  afterFirstWindow(undefined, start)
  expect(start).toHaveBeenCalledTimes(1)
})
