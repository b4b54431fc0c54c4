/*
 * Takes the app's main window through its life against a fake `BrowserWindow`: when it is shown,
 * how its place is saved and restored, and what happens when its page loads, crashes or closes.
 * Each fake adds itself to `made` and logs its calls in order, while the tests emit the events of
 * the page by hand. `beforeEach` renews the store and the window under test, so no test depends on
 * another's. Smaller tests cover placing, caption colours, the notice after closing and the
 * delayed discarding of windows.
 */
import { EventEmitter } from 'node:events'
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import type { SystemInfo } from '../../shared/SystemInfo'
import { temporaryFolder } from '../../testing/temporaryFolder'
import { AppWindow, appWindowPlace } from './AppWindow'
import { appWindowBackground, titleBarOverlayFor } from './captionColours'
import { discardWindow, whenPainted } from './pages'
import { stillRunningNotice } from './stillRunningNotice'
import { WindowStateStore } from './WindowStateStore'

class FakeWindow extends EventEmitter {
  /**
   * The arrow functions read `this` when they are called, so the fields they use may be
   * initialised further down, and a test can still replace `headingPainted` after the window is
   * made.
   */
  webContents = Object.assign(new EventEmitter(), {
    loadURL: async () => {},
    isDestroyed: () => this.destroyed,
    send: (...message: unknown[]) => this.sent.push(message),
    executeJavaScript: () => this.headingPainted(),
  })
  /**
   * Resolves at once unless a test replaces it, so a page normally counts as painted soon after it
   * has loaded.
   */
  headingPainted = async () => {}
  sent: unknown[] = []
  calls: string[] = []
  destroyed = false
  minimized = false
  visible = false
  bounds: object

  constructor({ x, y, width, height }: Electron.BrowserWindowConstructorOptions) {
    super()
    this.bounds = { x, y, width, height }
    made.push(this)
  }

  isDestroyed = () => this.destroyed
  isMinimized = () => this.minimized
  /**
   * Derived from the log, so the window counts as maximised until a test empties `calls`;
   * `restore` doesn't undo it.
   */
  isMaximized = () => this.calls.includes('maximize')
  isFullScreen = () => false
  isVisible = () => this.visible
  getNormalBounds = () => this.bounds
  focus = () => this.calls.push('focus')
  restore() {
    this.minimized = false
    this.calls.push('restore')
  }
  /** Shows a hidden window. */
  maximize() {
    this.calls.push('maximize')
    this.appear()
  }
  show() {
    this.calls.push('show')
    this.appear()
  }
  /** Tells of it before the call returns, and only where the window was hidden. */
  private appear() {
    if (this.visible) return
    // Set before the event, because a listener may ask at once whether the window is visible.
    this.visible = true
    this.emit('show')
  }
  hide() {
    this.visible = false
    this.calls.push('hide')
  }
  close() {
    // The event has no `preventDefault`, so a handler that tried to keep the window open would
    // throw here.
    this.emit('close', {})
    this.destroy()
  }
  /**
   * Gives `closed` but no `close`, as Electron does when a window is destroyed.
   */
  destroy() {
    this.destroyed = true
    this.emit('closed')
  }
}

let made: FakeWindow[] = []
// Hoisted above the imports. `made` and `workArea` are touched only inside functions that run
// later, so they needn't exist yet when the factory does its work.
vi.mock('electron', () => ({
  app: { isPackaged: true, getAppPath: () => '/app' },
  // A plain function, since an arrow function can't be called with `new`. The object it returns
  // becomes the result of `new BrowserWindow`.
  BrowserWindow: function BrowserWindow(options: object) {
    return new FakeWindow(options)
  },
  screen: {
    getPrimaryDisplay: () => ({ workArea }),
    getAllDisplays: () => [{ workArea }],
  },
}))

const workArea = { x: 0, y: 0, width: 1920, height: 1040 }
const look = { theme: 'light', highContrast: false, backdropMaterials: false } as SystemInfo
let state: WindowStateStore
let isExiting: boolean
let closedToTray: number
let wasVisible: boolean
let appWindow: AppWindow

beforeEach(() => {
  made = []
  isExiting = false
  closedToTray = 0
  state = new WindowStateStore(temporaryFolder(), () => {})
  appWindow = new AppWindow({
    state,
    system: () => look,
    contrast: () => undefined,
    isExiting: () => isExiting,
    icon: 'app.png',
    onCreated: () => {},
    // Asks the window during the report itself, which would reveal a report sent before the state
    // had changed.
    onVisibilityChange: () => {
      wasVisible = appWindow.isVisible
    },
    onClosedToTray: () => {
      closedToTray += 1
    },
  })
})
afterEach(() => {
  // Puts the real clock back even when a test with fake timers fails halfway.
  vi.useRealTimers()
})

const settings = { how: 'show', route: { kind: 'settings' } } as const
const browse = { how: 'show', route: { kind: 'browse' } } as const

it('takes the last route asked for once loaded, and comes forward when asked to', () => {
  appWindow.show(settings)
  appWindow.show(browse)
  const window = made[0]!
  // A route alone, as a link's, doesn't hurry a window that has nothing to show yet.
  expect(window.calls).toEqual([])
  appWindow.show()
  expect(window.calls).toEqual(['show', 'focus'])
  window.webContents.emit('did-finish-load')
  // The settings route, asked for first, was replaced while the page was loading and is never
  // sent.
  expect(window.sent).toEqual([['navigate', browse]])
  appWindow.show(settings)
  expect(window.sent).toHaveLength(2)
  expect(made).toHaveLength(1)

  window.minimized = true
  window.calls = []
  appWindow.show()
  expect(window.calls).toEqual(['restore', 'show', 'focus'])

  // The page's process was lost; what is asked for now waits for the page to be loaded again.
  window.webContents.emit('render-process-gone')
  appWindow.show(browse)
  expect(window.sent).toHaveLength(2)
  window.webContents.emit('did-finish-load')
  expect(window.sent).toHaveLength(3)
})

// The last column is the wait in milliseconds from loading to showing. A heading painted after 300
// ms ends it early; a promise that stays open or is rejected leaves it to the limit of 1000 ms.
it.each<[string, () => Promise<void>, number]>([
  ['paints its heading', () => new Promise((resolve) => setTimeout(resolve, 300)), 300],
  ['paints none', () => new Promise(() => {}), 1000],
  ['is lost', () => Promise.reject(new Error('The page has crashed.')), 1000],
])('is shown with something in it, but a second late at most, when its page %s', async (_, heading, late) => {
  vi.useFakeTimers()
  appWindow.create(true)
  const window = made[0]!
  window.headingPainted = heading
  // The first layout, which is empty. Some desktops never tell of it.
  window.emit('ready-to-show')
  // Two seconds without a load show nothing: the limit counts from `did-finish-load`, not from
  // creation or from `ready-to-show`.
  await vi.advanceTimersByTimeAsync(2000)
  expect(window.calls).toEqual([])
  window.webContents.emit('did-finish-load')
  await vi.advanceTimersByTimeAsync(late - 1)
  expect(window.calls).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(window.calls).toEqual(['show', 'focus'])
})

test('a window that never says that it has painted counts as painted a second after loading, once', () => {
  vi.useFakeTimers()
  const window = new FakeWindow({})
  const run = vi.fn()
  whenPainted(window as never, run)
  window.webContents.emit('did-finish-load')
  vi.advanceTimersByTime(999)
  expect(run).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  // The limit has already run the callback, so this late event must not run it again.
  window.emit('ready-to-show')
  expect(run).toHaveBeenCalledOnce()
})

it('remembers its place and opens there again, maximised as it was', async () => {
  appWindow.create(true)
  made[0]!.bounds = { x: 10, y: 20, width: 800, height: 600 }
  made[0]!.emit('resize')
  made[0]!.minimized = true
  // Windows parks a minimised window at -32000. The `move` there must not replace the saved place.
  made[0]!.bounds = { x: -32000, y: -32000, width: 160, height: 28 }
  made[0]!.emit('move')
  made[0]!.minimized = false
  made[0]!.bounds = { x: 10, y: 20, width: 800, height: 600 }
  made[0]!.maximize()
  made[0]!.close()
  expect(closedToTray).toBe(1)
  expect(appWindow.window).toBeUndefined()

  appWindow.create(true)
  expect(made[1]!.bounds).toEqual({ x: 10, y: 20, width: 800, height: 600 })
  // Created but still hidden. Maximising would show the window, so that has to wait until it may
  // appear.
  expect([made[1]!.visible, wasVisible]).toEqual([false, false])
  // The new window isn't maximised yet, so saving its state on this `resize` would lose the stored
  // `maximized: true`.
  made[1]!.emit('resize')
  expect(state.appWindow?.maximized).toBe(true)
  made[1]!.webContents.emit('did-finish-load')
  await expect.poll(() => made[1]!.calls).toEqual(['maximize', 'show', 'focus'])
  expect(wasVisible).toBe(true)
  isExiting = true
  appWindow.destroy()
  // Still one from the earlier close: leaving the program doesn't count as going to the tray.
  expect(closedToTray).toBe(1)
  expect(state.appWindow?.maximized).toBe(true)
})

it('is maximised again by whoever shows it first, and only then', async () => {
  state.setAppWindow({ x: 10, y: 20, width: 800, height: 600 }, true)
  appWindow.create(true)
  const window = made[0]!
  // A second start doesn't wait for the page.
  appWindow.show()
  expect(window.calls).toEqual(['maximize', 'show', 'focus'])
  window.webContents.emit('did-finish-load')
  // Lets pending promises settle, so that a second showing after the load would be caught.
  await new Promise((resolve) => setImmediate(resolve))
  expect(window.calls).toHaveLength(3)
  window.close()
  // The normal bounds are stored beside the flag, so the window has a size to go back to when it
  // is no longer maximised.
  expect(state.appWindow).toEqual({ bounds: { x: 10, y: 20, width: 800, height: 600 }, maximized: true })
})

// The work area is 1920 × 1040. The default of 960 × 680 is centred in it: (1920 − 960) / 2 = 480
// and (1040 − 680) / 2 = 180. A saved 300 × 300 grows to 420 × 560. A window of 800 × 600 at 1500,
// 900 is pushed back to 1920 − 800 = 1120 and 1040 − 600 = 440. One at x = 5000 touches no display
// and gets the default.
test.each([
  ['no saved place', undefined, { x: 480, y: 180, width: 960, height: 680 }],
  ['too small', [100, 100, 300, 300], { x: 100, y: 100, width: 420, height: 560 }],
  ['half off the screen', [1500, 900, 800, 600], { x: 1120, y: 440, width: 800, height: 600 }],
  ['on a display that has gone', [5000, 0, 800, 600], { x: 480, y: 180, width: 960, height: 680 }],
])('opens with %s at its place', (_name, saved, place) => {
  const [x, y, width, height] = saved ?? []
  const bounds = saved && { x: x!, y: y!, width: width!, height: height! }
  expect(appWindowPlace(bounds, workArea, [workArea])).toEqual(place)
})

test('the caption buttons follow contrast, materials and theme', () => {
  const contrast = { window: '#000000', windowText: '#FFFF00' }
  const mica = { theme: 'dark', highContrast: false, backdropMaterials: true } as const
  // High contrast outranks the materials, which are on here as well.
  expect(titleBarOverlayFor({ ...mica, highContrast: true }, contrast)).toEqual({
    color: '#000000',
    symbolColor: '#FFFF00',
    height: 48,
  })
  // High contrast without known colours falls back to those of the theme.
  expect(titleBarOverlayFor({ ...look, highContrast: true }, undefined)).toMatchObject({
    color: '#F3F3F3',
    symbolColor: '#1B1B1B',
  })
  // Fully transparent, so the window's material shows behind the buttons.
  expect(titleBarOverlayFor(mica, undefined)).toMatchObject({ color: '#00000000', symbolColor: '#FFFFFF' })
  expect(titleBarOverlayFor(look, undefined)).toMatchObject({ color: '#F3F3F3', symbolColor: '#1B1B1B' })
  expect(appWindowBackground({ ...mica, backdropMaterials: false })).toBe('#202020')
})

test('the first close tells where Tallyfin has gone, in the words of the platform', () => {
  // The notice has to name the item as the tray menu does: Exit on Windows, Quit on Linux. Change
  // the two together.
  expect(stillRunningNotice('win32').body).toContain('choose Exit Tallyfin in its menu.')
  expect(stillRunningNotice('linux')).toEqual({
    identifier: 'tallyfin:still-running',
    title: 'Tallyfin is still running',
    body: 'Tallyfin keeps running, so alerts keep coming. To open it again, open Tallyfin from your applications. To quit, choose Quit Tallyfin in its menu or in the system tray.',
    timeSensitive: false,
    category: 'MATCH',
  })
})

it('throws a window away only after the event that asked for it', async () => {
  const window = new FakeWindow({})
  window.on('blur', () => {
    discardWindow(window as never)
    // Asked twice on purpose: discarding the same window again must do no harm.
    discardWindow(window as never)
    expect([window.visible, window.destroyed]).toEqual([false, false])
  })
  window.emit('blur')
  // The window has to outlive its own event, but be gone by the time this immediate runs.
  await new Promise((resolve) => setImmediate(resolve))
  expect(window.destroyed).toBe(true)
})
