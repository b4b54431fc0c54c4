// @vitest-environment happy-dom
import { act, cleanup, renderHook } from '@testing-library/react'
import { afterEach, expect, test, vi } from 'vitest'
import type { SystemInfo } from '../../../../shared/SystemInfo'
import { appSnapshot } from '../../../../testing/snapshot'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { platformRows } from './platformRows'
import { platformOf } from './systemInfo'
import { useNow } from './useNow'
import { useWindowVisible } from './useWindowVisible'

afterEach(() => {
  cleanup()
  // Two tests swap in fake timers, which would otherwise stay in place for the tests after them.
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('the clock ticks just after each whole period and is read at once when the period changes', () => {
  vi.useFakeTimers({ now: Date.parse('2026-05-01T12:00:59.000Z') })
  const { result, rerender } = renderHook(({ seconds }) => useNow(seconds), { initialProps: { seconds: 60 } })
  // Characters 11 to 22 of the ISO form are the time of day with its milliseconds.
  const shown = () => new Date(result.current).toISOString().slice(11, 23)

  // The next whole minute is 1000 ms away and the tick comes 5 ms after it, so at 1004 ms the old
  // time still stands.
  act(() => vi.advanceTimersByTime(1004))
  expect(shown()).toBe('12:00:59.000')
  act(() => vi.advanceTimersByTime(1))
  expect(shown()).toBe('12:01:00.005')
  act(() => vi.advanceTimersByTime(20_000))
  // The 20 seconds since the last tick show only now, because a new period reads the clock without
  // waiting for its first tick.
  rerender({ seconds: 0.5 })
  expect(shown()).toBe('12:01:20.005')
  act(() => vi.advanceTimersByTime(1000))
  // Half-second ticks fall at 20.505 and 21.005, and the second is the one seen here.
  expect(shown()).toBe('12:01:21.005')
})

test('a window that is covered is drawn anew only later, for one that closes hears of it too', () => {
  vi.useFakeTimers()
  snapshotStore.receive(appSnapshot())
  const { result } = renderHook(useWindowVisible)
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  act(() => void document.dispatchEvent(new Event('visibilitychange')))
  // The event alone changes nothing yet; the hook gives false only once its timer has run.
  expect(result.current).toBe(true)
  act(() => vi.runAllTimers())
  expect(result.current).toBe(false)
})

test('each platform has its own settings rows', () => {
  const linux = (waylandSession: boolean, nativeWayland: boolean) =>
    platformRows({
      platform: 'linux',
      linuxDisplay: { waylandSession, nativeWayland, waylandChoice: nativeWayland },
    } as SystemInfo)
  // Only Linux is told apart, so macOS gets the same rows as Windows.
  expect(platformRows({ platform: 'darwin' } as SystemInfo)).toMatchObject({
    trayIconCard: true,
    waylandSwitch: false,
  })
  // A Wayland session without a native Wayland window: the switch is offered and full-screen
  // programs go unseen, but the score bar can still be placed.
  expect(linux(true, false)).toMatchObject({
    trayIconCard: false,
    waylandSwitch: true,
    scoreBarNeedsXWayland: false,
    missesFullScreenApps: true,
  })
  expect(linux(false, false).missesFullScreenApps).toBe(false)
  expect(linux(true, true).scoreBarNeedsXWayland).toBe(true)
  // This agent names both Android and Linux, so it gives `win32` only because Android is looked
  // for first.
  expect(platformOf('Mozilla/5.0 (Linux; Android 14)')).toBe('win32')
  expect(platformOf('Mozilla/5.0 (X11; Linux x86_64)')).toBe('linux')
})
