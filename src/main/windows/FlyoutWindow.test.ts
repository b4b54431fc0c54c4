/*
 * Drives the flyout against a fake Electron whose `desk` holds the windows made and the pointer's
 * place. The tests act as the system does, emitting `ready-to-show`, `blur` and key events by
 * hand, then read back calls and bounds. Fake timers make the 300 ms after a blur exact.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { desk } from '../../testing/FakeWindow'
import { FlyoutWindow } from './FlyoutWindow'
import type { Rectangle } from './rectangles'

// The fake is imported inside the factory because `vi.mock` is hoisted above the imports.
vi.mock('electron', async () => (await import('../../testing/FakeWindow')).fakeElectron)

const trayIcon = { x: 1700, y: 1050, width: 24, height: 24 }
let flyout: FlyoutWindow
let tray: typeof trayIcon | undefined
let barTakes: Rectangle[]

beforeEach(() => {
  vi.useFakeTimers()
  desk.windows = []
  tray = trayIcon
  barTakes = []
  // The closures read `tray` and `barTakes` at each call, so a test can change them while the
  // flyout is open.
  flyout = new FlyoutWindow({
    system: () => ({ platform: 'win32', backdropMaterials: true }),
    trayBounds: () => tray,
    barTakes: () => barTakes,
    onVisibilityChange: () => {},
    log: () => {},
  })
})
afterEach(() => {
  vi.useRealTimers()
})

/** Opens the panel as a click on the icon does, and lets its page paint. */
function open() {
  flyout.toggle()
  const window = desk.windows.at(-1)!
  window.emit('ready-to-show')
  return window
}

it('shows one window once, when its page has painted, and none that was hidden before', () => {
  flyout.show()
  flyout.show()
  expect(flyout.isVisible).toBe(false)
  expect(open().calls).toEqual(['pop-up-menu', 'show', 'focus'])
  expect(desk.windows).toHaveLength(1)

  flyout.hide()
  flyout.show()
  flyout.hide()
  // The discarded window still reports its first paint, as a late event might; it must stay
  // hidden.
  vi.runAllTimers()
  desk.windows[1]!.emit('ready-to-show')
  expect(desk.windows.map((window) => window.isDestroyed())).toEqual([true, true])
  expect(desk.windows[1]!.calls).not.toContain('show')
})

it('closes as the person turns away, and the click that did so does not open it again', () => {
  open().emit('blur')
  expect(flyout.isVisible).toBe(false)
  // Exactly 300 ms still counts as the same click, since the flyout asks for more than 300; one
  // more millisecond lets it open.
  vi.advanceTimersByTime(300)
  flyout.toggle()
  expect(desk.windows).toHaveLength(1)
  vi.advanceTimersByTime(1)
  const window = open()
  expect(flyout.isVisible).toBe(true)

  const key = { preventDefault: vi.fn() }
  window.webContents.emit('before-input-event', key, { type: 'keyDown', key: 'Escape' })
  expect([flyout.isVisible, key.preventDefault.mock.calls.length]).toEqual([false, 1])
  open()
  expect(flyout.isVisible).toBe(true)
  flyout.toggle()
  expect(flyout.isVisible).toBe(false)
})

it('is as high as its page, stands at the tray icon, and without one in the corner where the pointer is', () => {
  const window = open()
  const heightAfter = (reported: number) => {
    flyout.setContentHeight(reported)
    return window.bounds.height
  }
  // The first three are refused and leave 420. 433.4 is rounded, and 2500 is cut to 2000, then to
  // the 1016 that fit on the screen.
  expect([0, -5, Number.NaN, 433.4, 2500].map(heightAfter)).toEqual([420, 420, 420, 433, 1016])
  // Centred on the icon: 1700 + 12 - 180 = 1532.
  expect(window.bounds).toEqual({ x: 1532, y: 12, width: 360, height: 1016 })

  flyout.hide()
  // Set while closed, the height is kept for the next window.
  flyout.setContentHeight(300)
  tray = undefined
  desk.pointer = { x: 2000, y: 500 }
  expect(open().bounds).toEqual({ x: 3468, y: 728, width: 360, height: 300 })
})

it('makes way once for a score bar that comes, and stays there when that goes', () => {
  const window = open()
  const { bounds } = window
  const places = [bounds.y]
  const then = (change: () => void) => {
    change()
    places.push(window.bounds.y)
  }
  const comes = (x: number) => () => {
    barTakes = [{ x, y: 880, width: 480, height: 144 }]
    flyout.makeWayForBar()
  }
  then(comes(0))
  then(comes(1424))
  then(() => {
    barTakes = []
    flyout.setContentHeight(400)
  })
  // The bar at x 0 doesn't overlap the flyout. The one at 1424 does, so the flyout's bottom edge
  // goes to 868, 12 above the bar's top at 880. With the bar gone and a height of 400 that edge
  // stays: 868 - 400 = 468.
  expect(places).toEqual([608, 608, 448, 468])
  flyout.hide()
  flyout.setContentHeight(420)
  // Hiding forgets the avoided bar, so the next window is back at the first place.
  expect(open().bounds).toEqual(bounds)
})
