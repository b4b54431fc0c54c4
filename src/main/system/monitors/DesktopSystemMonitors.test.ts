/*
 * Drives the monitors with fake timers, a spied `net.isOnline` and events emitted on
 * `powerMonitor`, and compares the order of what the handlers heard. The first test relies on
 * polling alone, the second on events alone, with no time passing.
 */
import { net, powerMonitor } from 'electron'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { DesktopSystemMonitors } from './DesktopSystemMonitors'

beforeEach(() => {
  // Half a minute before Berlin leaves summer time, at 01:00 UTC.
  vi.useFakeTimers({ now: Date.UTC(2026, 9, 25, 0, 59, 30) })
  vi.stubEnv('TZ', 'Europe/Berlin')
})

afterEach(() => {
  vi.unstubAllEnvs()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

function monitored() {
  const heard: string[] = []
  const monitors = new DesktopSystemMonitors()
  monitors.onOnlineChange = (isOnline) => heard.push(isOnline ? 'online' : 'offline')
  monitors.onTimeZoneChange = () => heard.push('zone')
  monitors.onWillSleep = () => heard.push('sleep')
  monitors.onDidWake = () => heard.push('wake')
  monitors.onUnlock = () => heard.push('unlock')
  return { monitors, heard, isOnline: vi.spyOn(net, 'isOnline').mockReturnValue(true) }
}

it('tells of the network and of the clocks going back, each once', () => {
  const { monitors, heard, isOnline } = monitored()
  monitors.start()
  // A second start must add no timers; the count after `stop` would show any left over.
  monitors.start()
  vi.advanceTimersByTime(20_000)
  expect([monitors.isOnline, heard]).toEqual([true, []])
  isOnline.mockReturnValue(false)
  vi.advanceTimersByTime(20_000)
  expect([monitors.isOnline, heard]).toEqual([false, ['offline']])
  isOnline.mockImplementation(() => {
    throw new Error('unknown')
  })
  // The zone check at 60 s falls at 01:00:30 UTC, after the change. The network reads that throw
  // are skipped and tell nothing.
  vi.advanceTimersByTime(60_000)
  expect(heard).toEqual(['offline', 'zone'])
  monitors.stop()
  expect(vi.getTimerCount()).toBe(0)
})

it('looks at once when the computer wakes or the person comes back, and tells that first', () => {
  const { monitors, heard, isOnline } = monitored()
  monitors.start()
  powerMonitor.emit('suspend')
  isOnline.mockReturnValue(false)
  vi.stubEnv('TZ', 'Asia/Tokyo')
  powerMonitor.emit('resume')
  isOnline.mockReturnValue(true)
  powerMonitor.emit('unlock-screen')
  // The zone is told once, since the recheck at the unlock finds it unchanged.
  expect(heard).toEqual(['sleep', 'offline', 'zone', 'wake', 'online', 'unlock'])
  monitors.stop()
  powerMonitor.emit('resume')
  expect(heard).toHaveLength(6)
})
