import { EventEmitter } from 'node:events'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { WirePresentation } from '../../shared/BarScene'
import { presentation } from '../../testing/BarScreen'
import { temporaryFolder } from '../../testing/temporaryFolder'
import type { Rectangle } from '../windows/rectangles'
import { WindowStateStore } from '../windows/WindowStateStore'
import { ScoreBarWindow } from './ScoreBarWindow'

/** A window of a desktop on which everything happens at once. */
class FakeWindow extends EventEmitter {
  readonly webContents = Object.assign(new EventEmitter(), {
    loadURL: async () => {},
    isDestroyed: () => this.destroyed,
    send: (...message: unknown[]) => this.sent.push(message),
    setZoomMode: () => {},
  })
  sent: unknown[] = []
  visible = false
  destroyed = false
  level: string | undefined
  bounds: Rectangle

  constructor(readonly options: Electron.BrowserWindowConstructorOptions) {
    super()
    const { x = 0, y = 0, width = 0, height = 0 } = options
    this.bounds = { x, y, width, height }
    windows.push(this)
  }

  isDestroyed = () => this.destroyed
  isVisible = () => this.visible
  getBounds = () => this.bounds
  setBounds = (bounds: Rectangle) => {
    this.bounds = bounds
  }
  setAlwaysOnTop = (on: boolean, level?: string) => {
    this.level = on ? level : undefined
  }
  setIgnoreMouseEvents = () => {}
  moveTop = () => raised.push(this.options.title!)
  showInactive() {
    this.visible = true
    shown.push(this.options.title!)
  }
  hide() {
    this.visible = false
  }
  destroy() {
    this.destroyed = true
    this.emit('closed')
  }
}

const system = Object.assign(new EventEmitter(), {
  getAllDisplays: () => displays,
  getPrimaryDisplay: () => displays[0],
  getDisplayMatching: ({ x }: Rectangle) =>
    displays.find(({ bounds }) => x >= bounds.x && x < bounds.x + bounds.width) ?? displays[0],
  getCursorScreenPoint: () => pointer,
})
vi.mock('electron', () => ({
  app: { isPackaged: true, getAppPath: () => '/app' },
  BrowserWindow: function BrowserWindow(options: object) {
    return new FakeWindow(options)
  },
  get screen() {
    return system
  },
}))

const bar = 'Tallyfin score bar'
const scene = 'Tallyfin score bar scene'
const displayAt = (id: number, x: number, scaleFactor = 1) => ({
  id,
  scaleFactor,
  bounds: { x, y: 0, width: 1920, height: 1080 },
  workArea: { x, y: 0, width: 1920, height: 1040 },
})

let windows: FakeWindow[]
let shown: string[]
let raised: string[]
let displays: ReturnType<typeof displayAt>[]
let pointer: { x: number; y: number }
let state: WindowStateStore
let appeared: number
let pagesLost: number

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  windows = []
  shown = []
  raised = []
  displays = [displayAt(1, 0), displayAt(2, 1920)]
  pointer = { x: 0, y: 0 }
  appeared = 0
  pagesLost = 0
  state = new WindowStateStore(temporaryFolder(), () => {})
})
afterEach(() => {
  vi.useRealTimers()
})

const make = (platform = 'win32') =>
  new ScoreBarWindow({
    state,
    tips: true,
    platform,
    onAppeared: () => {
      appeared += 1
    },
    onPageLost: () => {
      pagesLost += 1
    },
  })

/** The newest windows of the bar. */
const open = (title: string) => windows.findLast(({ options }) => options.title === title)!

function showAll(window: ScoreBarWindow): void {
  window.show()
  for (const title of [scene, bar]) open(title).emit('ready-to-show')
  window.barPageReady()
}

function drag(window: ScoreBarWindow, x: number, y: number): void {
  pointer = { x: 0, y: 0 }
  window.dragStart()
  pointer = { x, y }
  window.dragMove()
  window.dragEnd()
}

it('shows the bar once its page has painted, and the scene window after it', () => {
  const window = make()
  showAll(window)
  expect([shown, appeared]).toEqual([[bar, scene], 1])
  window.show()
  expect([shown.length, windows.length]).toEqual([2, 2])
  expect(open(bar).bounds).toEqual({ x: 1604, y: 968, width: 300, height: 56 })
  expect(open(scene).bounds).toEqual({ x: 1424, y: 880, width: 480, height: 144 })

  window.hide()
  expect([window.window, windows.map(({ visible }) => visible)]).toEqual([undefined, [false, false]])
  expect(system.listenerCount('display-removed')).toBe(0)
})

it('hears only the page of the scene window that is there', () => {
  const window = make()
  showAll(window)
  const play = () => open(scene).sent.length
  window.playScene(presentation('goal') as WirePresentation)
  open(scene).webContents.emit('render-process-gone', {}, { reason: 'crashed' })
  open(scene).emit('ready-to-show')
  window.sceneReady(1)
  expect(play()).toBe(0)
  window.sceneReady(2)
  expect(open(scene).sent).toMatchObject([['bar:scene', { kind: 'play', cycle: 1 }]])
  // The lost window's own end comes later, and concerns nobody.
  windows.find(({ options }) => options.title === scene)!.emit('closed')
  expect(windows).toHaveLength(3)
})

it('makes the bar anew when its window is lost, but not once it is to be hidden', () => {
  const window = make()
  showAll(window)
  open(bar).webContents.emit('render-process-gone')
  expect(pagesLost).toBe(1)
  open(bar).destroy()
  expect(window.window).toBeUndefined()
  vi.advanceTimersByTime(0)
  open(bar).emit('ready-to-show')
  expect([windows.length, window.isVisible]).toEqual([4, true])
  open(bar).destroy()
  window.hide()
  vi.advanceTimersByTime(60_000)
  expect(windows).toHaveLength(4)
})

it('tells the first three bars to show their grip', () => {
  const window = make()
  const intros = [1, 2, 3, 4].map(() => {
    showAll(window)
    const chrome = open(bar).sent.find((message) => (message as string[])[0] === 'bar:chrome')
    window.hide()
    return (chrome as [string, { intro: boolean }])[1].intro
  })
  expect(intros).toEqual([true, true, true, false])
})

describe('its place', () => {
  it('is remembered for each display, and the last one holds', () => {
    const window = make()
    showAll(window)
    drag(window, 500, -905)
    expect(open(bar).bounds).toMatchObject({ x: 2104, y: 63 })
    window.hide()
    showAll(window)
    expect([open(bar).bounds.x, window.displayId]).toEqual([2104, '2'])

    displays = displays.slice(0, 1)
    system.emit('display-removed')
    expect([open(bar).bounds, window.displayId]).toEqual([{ x: 1604, y: 968, width: 300, height: 56 }, '1'])
  })

  it('follows the display that is chosen, and a later drag', () => {
    const window = make()
    showAll(window)
    window.showOn({ kind: 'display', id: '2', name: 'Second' })
    expect(open(bar).bounds).toMatchObject({ x: 3524, y: 968 })
    expect(open(scene).bounds).toMatchObject({ x: 3344, y: 880 })
    drag(window, -1920, 0)
    window.hide()
    showAll(window)
    expect(window.displayId).toBe('1')
  })

  it('keeps its corner at another size, on screen or not', () => {
    const window = make()
    showAll(window)
    drag(window, 16, -100)
    const corner = ({ x, y, width, height }: Rectangle) => [x + width, y + height]
    const before = corner(open(bar).bounds)
    window.setScale(1.5)
    expect([open(bar).bounds.width, corner(open(bar).bounds)]).toEqual([452, before])
    window.hide()
    window.setScale(0.8)
    showAll(window)
    expect([open(bar).bounds.width, corner(open(bar).bounds), window.scale]).toEqual([240, before, 0.8])
    window.reset()
    expect(open(bar).bounds).toEqual({ x: 1604, y: 968, width: 300, height: 56 })
  })

  it('is on whole device pixels', () => {
    displays = [displayAt(1, 0, 1.5)]
    const window = make()
    showAll(window)
    drag(window, -101, -101)
    const { x, y } = open(bar).bounds
    expect([(x * 1.5) % 1, (y * 1.5) % 1]).toEqual([0, 0])
  })
})

it('lies over the taskbar of Windows only while it is kept on top', () => {
  const window = make()
  showAll(window)
  drag(window, 0, 56)
  expect(open(bar)).toMatchObject({ bounds: { y: 1024 }, level: 'pop-up-menu' })
  vi.advanceTimersByTime(4100)
  expect(raised).toEqual([bar, scene, bar, scene])
  window.setKeepOnTop(false)
  expect(open(bar)).toMatchObject({ bounds: { y: 984 }, level: undefined })
  vi.advanceTimersByTime(4100)
  expect(raised).toHaveLength(4)
})

it('keeps to the work area on Linux', () => {
  const window = make('linux')
  showAll(window)
  drag(window, 0, 56)
  expect(open(bar)).toMatchObject({ bounds: { y: 984 }, level: 'floating' })
  vi.advanceTimersByTime(4100)
  expect(raised).toEqual([])
})
