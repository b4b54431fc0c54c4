/*
 * Checks the Windows reader in two layers: the rule on a window's facts alone, and a whole read
 * through stubbed user32 functions. The stubs stand in for the library only; the struct types and
 * their sizes are still koffi's.
 */
import koffi from 'koffi'
import { expect, it, test } from 'vitest'
import type { ForeignFunctions } from '../system/foreignFunctions'
import { openWindowsReader, windowsFullScreenRect } from './windowsReader'

/**
 * A monitor to the left of the primary one, so its left edge is negative: 0 - (-1920) gives the
 * width of 1920.
 */
const monitorRect = { left: -1920, top: 0, right: 0, bottom: 1080 }
const monitor = { x: -1920, y: 0, width: 1920, height: 1080 }
const borderless = {
  windowRect: monitorRect,
  monitorRect,
  style: 0x14000000,
  exStyle: 0,
  className: 'Game',
  isShellWindow: false,
}

// Each row changes one fact of a window that passes. For the maximised one, 0x15040000 &
// 0x00440000 leaves 0x00040000, which rules it out.
it.each<[string, Partial<typeof borderless>, boolean]>([
  ['borderless over its monitor', {}, true],
  ['overhanging it', { windowRect: { left: -1928, top: -8, right: 8, bottom: 1088 } }, true],
  ['short of it', { windowRect: { ...monitorRect, bottom: 1079 } }, false],
  ['maximised', { style: 0x15040000 }, false],
  ['a dialog', { style: 0x14400000 }, false],
  ['a tool window', { exStyle: 0x80 }, false],
  ['the desktop', { className: 'WorkerW' }, false],
  ['Task View', { className: 'XamlExplorerHostIslandWindow' }, false],
  ['the shell', { isShellWindow: true }, false],
])('a window %s', (_what, facts, isFull) => {
  expect(windowsFullScreenRect({ ...borderless, ...facts })).toEqual(isFull ? monitor : undefined)
})

test('the foreground window is read with its monitor', () => {
  const rects = { rcMonitor: monitorRect, rcWork: { ...monitorRect, bottom: 1032 }, dwFlags: 0 }
  const user32: Record<string, (...values: never[]) => unknown> = {
    GetForegroundWindow: () => 7n,
    GetShellWindow: () => 8n,
    // Fills the object passed in, as the system would, and returns 1 for success.
    GetWindowRect: (_window: bigint, rect: object) => Object.assign(rect, monitorRect) && 1,
    MonitorFromWindow: (_window: bigint, which: number) => (which === 2 ? 9n : null),
    // Answers only if the size was filled in before the call: 4 + 16 + 16 + 4 = 40 bytes.
    GetMonitorInfoW: (_monitor: bigint, info: { cbSize: number }) =>
      info.cbSize === 40 ? Object.assign(info, rects) && 1 : 0,
    GetWindowLongW: (_window: bigint, index: number) => (index === -16 ? 0x14000000 : 0),
    GetClassNameW: (_window: bigint, units: Uint16Array) => {
      units.set([...className].map((letter) => letter.charCodeAt(0)))
      return className.length
    },
  }
  let className = 'Game'
  const load = () => ({ func: (name: string) => user32[name] })
  const reader = openWindowsReader({ ...koffi, load } as unknown as ForeignFunctions)
  expect(reader.read()).toEqual(monitor)
  // The stub looks at this variable on each call, so the reader already open sees the change.
  className = 'Progman'
  expect(reader.read()).toBeUndefined()
  user32.GetForegroundWindow = () => null
  // The functions are looked up when a reader opens, so the replaced one needs a new reader to be
  // seen.
  expect(openWindowsReader({ ...koffi, load } as unknown as ForeignFunctions).read()).toBeUndefined()
})
