/*
 * Drives a real StreamWindow through fakes of Electron's windows, views and pages, with the clock
 * faked too. Tests emit on the fakes the events that Electron would send, move `pointer` or
 * advance the clock, then read back bounds, focus and load counts. What the fakes take in gathers
 * in variables shared by the whole file, such as `windows`, `focused`, `taken` and `cleared`,
 * which are reset before each test.
 */
import { EventEmitter } from 'node:events'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { Rectangle } from '../rectangles'
import { StreamWindow } from './StreamWindow'
import { streamStripBounds, streamWindowBounds } from './streamBounds'

/** A page in a view. The one that was asked for last has the focus. */
class FakePage extends EventEmitter {
  address = ''
  loads = 0
  isMuted = false
  isClosed = false
  failure: object | undefined

  isDestroyed = () => this.isClosed
  isFocused = () => focused === this
  setWebRTCIPHandlingPolicy = () => {}
  setAudioMuted = (isMuted: boolean) => {
    this.isMuted = isMuted
  }
  close = () => {
    this.isClosed = true
  }
  /**
   * Being async, it turns the throw into a rejection. The load is counted first, and `failure` is
   * read within the call itself, so a test may clear it as soon as the call has returned.
   */
  async loadURL(address: string) {
    this.address = address
    this.loads += 1
    if (this.failure) throw this.failure
  }
  /**
   * `focused` changes before either event, so a listener that asks `isFocused` gets the new
   * answer. The blur is what clears the strip's `hasFocus` when the player takes over.
   */
  focus() {
    const before = focused
    focused = this
    before?.emit('blur')
    this.emit('focus')
  }
  /**
   * A key lands in `taken` only when a listener prevents its default, so the list holds what the
   * page itself didn't hear.
   */
  press(key: string) {
    this.emit('before-input-event', { preventDefault: () => taken.push(key) }, { type: 'keyDown', key })
  }
}

class FakeView {
  webContents = new FakePage()
  isVisible = true
  bounds: Rectangle | undefined
  setBackgroundColor = () => {}
  setVisible = (isVisible: boolean) => {
    this.isVisible = isVisible
  }
  setBounds = (bounds: Rectangle) => {
    this.bounds = bounds
  }
}

/** As on Windows: its proportions cost it two pixels, and each change is reported at once. */
class FakeWindow extends EventEmitter {
  views: FakeView[] = []
  ground = ''
  contentView = {
    setBackgroundColor: (colour: string) => {
      this.ground = colour
    },
    // The list runs from bottom to top. Without an index a view goes on top; the player is added
    // at index 0 and so slides under a strip that is already there.
    addChildView: (view: FakeView, index = this.views.length) => this.views.splice(index, 0, view),
    removeChildView: (view: FakeView) => this.views.splice(this.views.indexOf(view), 1),
  }
  bounds: Rectangle
  isSeeThrough: boolean | undefined
  level: string | undefined
  visible = false
  full = false
  destroyed = false

  constructor({ x = 0, y = 0, width = 0, height = 0, transparent }: Electron.BaseWindowConstructorOptions) {
    super()
    this.bounds = { x, y, width, height }
    this.isSeeThrough = transparent
    windows.push(this)
  }

  getBounds = () => this.bounds
  getNormalBounds = () => this.bounds
  getContentSize = () => [this.bounds.width, this.bounds.height]
  isDestroyed = () => this.destroyed
  isVisible = () => this.visible
  isFullScreen = () => this.full
  setTitle = () => {}
  moveTop = () => {}
  /**
   * Undefined stands for a window that isn't kept on top, so one field answers both whether and
   * how.
   */
  setAlwaysOnTop = (on: boolean, level?: string) => {
    this.level = on ? level : undefined
  }
  /**
   * A window 640 wide is left with 638, yet the test of what is remembered expects 640 after
   * `show`: the loss has to be made good by then.
   */
  setAspectRatio = () => this.setBounds({ ...this.bounds, width: this.bounds.width - 2 })
  /**
   * All three events go out before the call returns, so a test can check right after it. Off Linux
   * `whenPutDown` listens for both `moved` and `resized`, so one change here runs its callback
   * twice.
   */
  setBounds(bounds: Rectangle) {
    this.bounds = bounds
    this.emit('resize')
    this.emit('moved')
    this.emit('resized')
  }
  showInactive() {
    this.visible = true
  }
  close() {
    this.destroy()
  }
  /**
   * The flag is set before the event, so whoever hears of the closing already finds the window
   * gone.
   */
  destroy() {
    this.destroyed = true
    this.emit('closed')
  }
}

const workArea = { x: 0, y: 0, width: 900, height: 700 }
let windows: FakeWindow[] = []
let focused: FakePage | undefined
let taken: string[] = []
let pointer = { x: 0, y: 0 }
// Vitest runs this call ahead of the imports, so the factory may touch `workArea` and `pointer`
// only inside functions that are called later, when both have their values.
vi.mock('electron', () => ({
  app: { isPackaged: true, getAppPath: () => '/app' },
  // An arrow function couldn't be called with `new`. The object returned here takes the place of
  // the one that `new` made.
  BaseWindow: function BaseWindow(options: object) {
    return new FakeWindow(options)
  },
  WebContentsView: function WebContentsView() {
    return new FakeView()
  },
  screen: {
    getPrimaryDisplay: () => ({ workArea }),
    getAllDisplays: () => [{ workArea }],
    getDisplayMatching: () => ({ workArea }),
    getCursorScreenPoint: () => pointer,
  },
}))
const cleared: object[] = []
vi.mock('../../security/streamSession', () => ({
  streamSession: () => ({}),
  clearStreamSession: (session: object) => cleared.push(session),
}))

const address = 'https://service.test/embed?platform=twitch&channel=derby'
let stored: Rectangle | undefined
let closed: number
let log: string[]
let stream: StreamWindow

const streamOn = (platform: NodeJS.Platform) =>
  new StreamWindow({
    state: {
      // A getter, so that each window opened later reads what was stored last.
      get streamWindow() {
        return stored
      },
      setStreamWindow: (bounds) => {
        stored = bounds
      },
    },
    current: () => ({ pinned: true, size: 'medium' }),
    allowsMainFrame: () => true,
    onCreated: () => {},
    // Acts as the owner, who tears the stream down on hearing of the closing. StreamWindow does so
    // again in `leave`, so a second `tearDown` must find nothing left to do.
    onClosed: () => {
      closed += 1
      stream.tearDown()
    },
    serverBaseURL: () => 'https://service.test',
    log: (line) => log.push(line),
    platform,
  })

beforeEach(() => {
  vi.useFakeTimers()
  windows = []
  focused = undefined
  taken = []
  // Emptied in place, since the mock above holds on to this very array.
  cleared.length = 0
  pointer = { x: 0, y: 0 }
  stored = undefined
  closed = 0
  log = []
  stream = streamOn('win32')
})
afterEach(() => {
  vi.useRealTimers()
})

/** The views of the newest window: the player lies under the strip. */
function views(): { window: FakeWindow; player: FakeView; strip: FakeView } {
  const window = windows.at(-1)!
  // `create` adds the strip first and `play` then puts the player beneath it. The indexes hold
  // only while a stream plays: after `tearDown` the strip would come first.
  return { window, player: window.views[0]!, strip: window.views[1]! }
}

// Centred, 640 by 360 starts at (900 - 640) / 2 = 130 and (700 - 360) / 2 = 170. The small window
// grows to the minimum and is pushed left from 500 to 900 - 640 = 260. The lost one keeps its size
// and is centred at 50, 125.
test.each([
  ['nowhere yet', undefined, { x: 130, y: 170, width: 640, height: 360 }],
  ['too small', { x: 500, y: 40, width: 500, height: 280 }, { x: 260, y: 40, width: 640, height: 360 }],
  [
    'on a lost display',
    { x: 3000, y: 0, width: 800, height: 450 },
    { x: 50, y: 125, width: 800, height: 450 },
  ],
])('a window that was %s opens whole on a display', (_where, saved, expected) => {
  expect(streamWindowBounds(saved, 'medium', workArea, [workArea])).toEqual(expected)
  expect(streamStripBounds(expected)).toEqual({ x: expected.width - 308, y: 8, width: 300, height: 34 })
})

test('only what the person does to the window is remembered, and what they choose on its strip', () => {
  stream.show('Twitch', address)
  const { window, player } = views()
  // Opening the window moves and sizes it as well, but `stored` stays undefined, since no person
  // did it.
  expect([window.bounds, window.level, window.visible, stored]).toEqual([
    { x: 130, y: 170, width: 640, height: 360 },
    'floating',
    true,
    undefined,
  ])
  window.setBounds({ x: 20, y: 30, width: 600, height: 338 })
  expect(stored).toEqual({ x: 20, y: 30, width: 600, height: 338 })
  // A window manager gives it its proportions as it rounds them.
  window.setBounds({ x: 18, y: 30, width: 600, height: 342 })
  expect(stored).toEqual({ x: 20, y: 30, width: 600, height: 338 })
  // The move from 20 to 60 is the person's and is stored. The height of 342 is still the window
  // manager's rounding, so 338 stays.
  window.setBounds({ x: 60, y: 30, width: 600, height: 342 })
  expect(stored).toEqual({ x: 60, y: 30, width: 600, height: 338 })

  // Larger than the display.
  stream.setSize('large')
  // At 900 wide the window fills the work area, so x goes from 60 to 0. It may keep y, as 30 + 540
  // is within 700.
  expect(stored).toEqual({ x: 0, y: 30, width: 900, height: 540 })
  expect(player.bounds).toEqual({ x: 0, y: 0, width: 900, height: 540 })

  // In full screen `setSize` returns at once, and the bounds of the whole display must not replace
  // the size to come back to.
  window.full = true
  stream.setSize('small')
  window.setBounds({ x: 0, y: 0, width: 1920, height: 1080 })
  expect(stored).toMatchObject({ width: 900 })
})

test('the ground of the window is black, also on Linux, where it has no shadow for being see-through', () => {
  // This first window stays open while `stream` is replaced, so `windows` ends up with one from
  // each platform, Windows first.
  stream.show('Twitch', address)
  stream = streamOn('linux')
  stream.show('Twitch', address)
  expect(windows.map(({ isSeeThrough, ground }) => [isSeeThrough, ground])).toEqual([
    [false, '#000000'],
    [true, '#000000'],
  ])
})

test('an unpinned window no longer lies over the others, and an unmuted one is heard', () => {
  // Starts muted, so that the unmuted address has something to undo on the same page.
  stream.show('Twitch', `${address}&muted=1`)
  stream.setPinned(false)
  stream.load(address)
  const { window, player } = views()
  expect([window.level, player.webContents.isMuted]).toEqual([undefined, false])
})

test('the strip shows under the pointer and for the keyboard, and never over a full screen', () => {
  stream.show('Twitch', address)
  const { player, strip } = views()
  // One turn of the pointer poll, after which the strip has caught up with `pointer`.
  const seen = () => {
    vi.advanceTimersByTime(150)
    return strip.isVisible
  }
  expect(seen()).toBe(false)
  pointer = { x: 130, y: 170 }
  expect(seen()).toBe(true)
  player.webContents.emit('enter-html-full-screen')
  // `focusStrip` gives up while the player is in full screen, so nothing gets the focus. The key
  // is swallowed all the same, which is why `taken` ends with three.
  player.webContents.press('F6')
  expect([seen(), focused]).toEqual([false, undefined])
  player.webContents.emit('leave-html-full-screen')
  // The right edge lies outside.
  pointer = { x: 770, y: 170 }
  expect(seen()).toBe(false)

  player.webContents.press('F6')
  // The pointer is outside by now, so the focus alone keeps the strip visible. Handing it back to
  // the player hides the strip through the blur.
  expect([seen(), focused === strip.webContents]).toEqual([true, true])
  strip.webContents.press('F6')
  expect([seen(), focused === player.webContents, taken]).toEqual([false, true, ['F6', 'F6', 'F6']])
})

test('a player whose page is lost loads it again, and a lost strip is made anew', () => {
  stream.show('Twitch', address)
  stream.load(`${address}&muted=1`)
  const { window, player, strip } = views()
  // Advancing by zero is enough for a first renewal. The player loads its latest address in the
  // same page, its third load after `show` and `load`; the strip gets a new view, and the old one
  // is closed and taken out.
  for (const { webContents } of [player, strip]) webContents.emit('render-process-gone', {})
  vi.advanceTimersByTime(0)
  const after = views()
  expect([window.views.length, after.window === window, after.player === player]).toEqual([2, true, true])
  expect([player.webContents.address, player.webContents.loads]).toEqual([`${address}&muted=1`, 3])
  expect(after.strip.webContents).toBe(stream.stripContents)
  expect([after.strip === strip, strip.webContents.isClosed]).toEqual([false, true])
})

test.each(['show', 'load'] as const)('a stream begun by %s after a loss is not begun again', (way) => {
  stream.show('Twitch', address)
  const lose = () => views().player.webContents.emit('render-process-gone', {})
  lose()
  vi.advanceTimersByTime(0)
  // Lost again within the minute, it would come back at its end.
  lose()
  if (way === 'show') stream.show('YouTube', address)
  else stream.load(address)
  // Looked up afresh, because `show` has put a new player in the window while `load` kept the old
  // one. A renewal left waiting would raise the count within the minute.
  const { webContents } = views().player
  const { loads } = webContents
  vi.advanceTimersByTime(60_000)
  expect(webContents.loads).toBe(loads)
})

test('a stream that could not be loaded is loaded again, at the latest when the person asks for it', async () => {
  stream.show('Twitch', address)
  const { player } = views()
  const { webContents } = player
  /** Whether the page is loaded once more at once. */
  const load = async (failure?: object, status = 200) => {
    const { loads } = webContents
    webContents.failure = failure
    stream.load(address)
    webContents.failure = undefined
    webContents.emit('did-navigate', {}, address, status)
    await vi.advanceTimersByTimeAsync(0)
    // One load is the one asked for; a second means that it was renewed without waiting.
    return webContents.loads - loads === 2
  }
  expect(await load()).toBe(false)
  // An aborted load was merely replaced by another, so it is neither renewed nor logged.
  expect(await load(Object.assign(new Error('replaced'), { code: 'ERR_ABORTED' }))).toBe(false)
  expect(await load(new Error('no network'))).toBe(true)
  // Once a minute at most.
  expect(await load(undefined, 502)).toBe(false)
  // What the browser shows of the answer isn't seen.
  expect(player.isVisible).toBe(false)
  const { loads } = webContents
  // The failed page is still waiting for its renewal. Asking for the window loads it now and
  // cancels that wait, so neither the second call nor the next minute adds a load.
  stream.bringToFront()
  expect(webContents.loads).toBe(loads + 1)
  stream.bringToFront()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(webContents.loads).toBe(loads + 1)
  // The minute has passed, so a failure is renewed at once again.
  expect(await load(undefined, 502)).toBe(true)
  await load()
  expect(player.isVisible).toBe(true)
  // Each further page would cost its session's memory until the program ends.
  expect([views().player === player, cleared]).toEqual([true, []])
  expect(log.filter((line) => !line.startsWith('The stream window asked'))).toEqual([
    'Loading the stream failed: Error: no network',
    'Loading the stream failed: the server answered 502',
    'Loading the stream failed: the server answered 502',
  ])
})

test('a player that closes itself takes its window with it', () => {
  stream.show('Twitch', address)
  const { window, player } = views()
  player.webContents.close()
  player.webContents.emit('destroyed')
  expect([window.destroyed, closed]).toEqual([true, 1])
})

test('a stream ends with its player, and a closed window with all that was in it', () => {
  stream.show('Twitch', address)
  const { window, player: first, strip } = views()
  stream.show('YouTube', `${address}&muted=1`)
  const { player: second } = views()
  expect([first.webContents.isClosed, cleared.length, second.webContents.isMuted]).toEqual([true, 1, true])

  window.close()
  expect([closed, second.webContents.isClosed, strip.webContents.isClosed, cleared.length]).toEqual([
    1,
    true,
    true,
    2,
  ])
  // No timer may outlive the window, the pointer poll included.
  expect([stream.isVisible, stream.stripContents, vi.getTimerCount()]).toEqual([false, undefined, 0])

  stream.show('Twitch', address)
  // `destroy` forgets the window before destroying it, so the `closed` listener no longer knows it
  // and `onClosed` isn't called: `closed` stays at 1, while the third session is still cleared.
  stream.destroy()
  expect([windows.length, views().window.destroyed, closed, cleared.length]).toEqual([2, true, 1, 3])
})
