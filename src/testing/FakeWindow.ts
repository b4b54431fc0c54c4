import { EventEmitter } from 'node:events'
import { overlapArea, type Point, type Rectangle } from '../main/windows/rectangles'

interface FakeDisplay {
  id: number
  scaleFactor: number
  /** Where it begins among the pixels of all displays. `bounds` says it in points. */
  firstPixel: Point
  bounds: Rectangle
  workArea: Rectangle
}

/** With a taskbar at its bottom. */
export function displayAt(
  id: number,
  x: number,
  { scaleFactor = 1, firstPixel = x, width = 1920 } = {},
): FakeDisplay {
  const bounds = { x, y: 0, width, height: 1080 }
  return {
    id,
    scaleFactor,
    firstPixel: { x: firstPixel, y: 0 },
    bounds,
    workArea: { ...bounds, height: 1040 },
  }
}

const sideBySide = [displayAt(1, 0), displayAt(2, 1920, { scaleFactor: 1.5 })]

/** Two displays side by side with different scales, unless a test puts others there. */
export const desk = {
  displays: sideBySide,
  pointer: { x: 0, y: 0 },
  /** Every window made, also those that have gone. */
  windows: [] as FakeWindow[],
  /** The one in front, if it is one of them. */
  focused: undefined as FakeWindow | undefined,
  /** What all of them were asked for that a person would notice, in order, each by its window's title. */
  calls: [] as string[],

  clear(): void {
    for (const emitter of [fakeElectron.screen, fakeElectron.nativeTheme]) emitter.removeAllListeners()
    Object.assign(desk, {
      displays: sideBySide,
      pointer: { x: 0, y: 0 },
      windows: [],
      focused: undefined,
      calls: [],
    })
  },
}

/**
 * A window of a desktop on which everything happens at once, with a page that loads and paints when told to:
 *
 *   vi.mock('electron', async () => (await import('../../testing/FakeWindow')).fakeElectron)
 *
 * It has its place in pixels, and what it reports is rounded as on Windows.
 */
export class FakeWindow extends EventEmitter {
  readonly webContents = Object.assign(new EventEmitter(), {
    loadURL: async () => {},
    isDestroyed: () => this.destroyed,
    send: (channel: string, payload: unknown) => void this.sent.push([channel, payload]),
    setZoomMode: () => {},
  })
  readonly sent: [channel: string, payload: unknown][] = []
  /** What a person would notice, in order. */
  readonly calls: string[] = []
  /** Over other windows, at this level. */
  level: string | undefined
  /** Any change of a window on Linux makes it take clicks, some of them a little later. */
  takesClicks = true
  pixels: Rectangle
  private display: FakeDisplay
  private visible = false
  private destroyed = false

  static getFocusedWindow = () => desk.focused ?? null

  constructor(readonly options: Electron.BrowserWindowConstructorOptions) {
    super()
    const { x = 0, y = 0, width = 0, height = 0 } = options
    // It is made on the first display, and then goes to its place.
    this.display = desk.displays[0]!
    this.pixels = pixelsOf({ x: 0, y: 0, width, height }, this.display)
    this.setBounds({ x, y, width, height })
    desk.windows.push(this)
  }

  get bounds(): Rectangle {
    return pointsOf(this.pixels, this.display)
  }

  isDestroyed = () => this.destroyed
  isVisible = () => this.visible
  getBounds = () => this.bounds
  /** Who comes to a display with another scale is scaled by the system, though the bounds were meant for that display. */
  setBounds = (bounds: Rectangle) => {
    const display = displayOf(bounds)
    const times = display.scaleFactor / this.display.scaleFactor
    const { x, y, width, height } = pixelsOf(bounds, display)
    this.pixels = { x, y, width: Math.round(width * times), height: Math.round(height * times) }
    this.display = display
    this.takesClicks = true
  }
  setIgnoreMouseEvents = (isIgnored: boolean) => {
    this.takesClicks = !isIgnored
  }
  setAlwaysOnTop = (isOn: boolean, level?: string) => {
    this.level = isOn ? level : undefined
    this.called(this.level ?? 'not on top')
  }
  moveTop = () => this.called('top')
  focus = () => this.called('focus')
  show = () => this.appear('show')
  showInactive = () => this.appear('show without focus')

  hide(): void {
    this.visible = false
    this.called('hide')
    this.emit('hide')
  }

  /** Answers whether the window let itself be closed. */
  close(): boolean {
    let isKept = false
    this.emit('close', {
      preventDefault() {
        isKept = true
      },
    })
    if (!isKept) this.destroy()
    return !isKept
  }

  destroy(): void {
    this.destroyed = true
    this.emit('closed')
  }

  private appear(how: string): void {
    this.visible = true
    this.takesClicks = true
    this.called(how)
    this.emit('show')
  }

  private called(call: string): void {
    this.calls.push(call)
    desk.calls.push(`${this.options.title}: ${call}`)
  }
}

/** The place counts from the display's first pixel. The size is rounded outwards, counted from that of all displays. */
function pixelsOf(points: Rectangle, { scaleFactor, firstPixel, bounds }: FakeDisplay): Rectangle {
  return {
    x: Math.floor(firstPixel.x + (points.x - bounds.x) * scaleFactor),
    y: Math.floor(firstPixel.y + (points.y - bounds.y) * scaleFactor),
    ...sizeOutwards(points, scaleFactor),
  }
}

function pointsOf(pixels: Rectangle, { scaleFactor, firstPixel, bounds }: FakeDisplay): Rectangle {
  return {
    x: Math.floor(bounds.x + (pixels.x - firstPixel.x) / scaleFactor),
    y: Math.floor(bounds.y + (pixels.y - firstPixel.y) / scaleFactor),
    ...sizeOutwards(pixels, 1 / scaleFactor),
  }
}

function sizeOutwards({ x, y, width, height }: Rectangle, factor: number) {
  const length = (start: number, size: number) =>
    Math.ceil(rounded((start + size) * factor)) - Math.floor(rounded(start * factor))
  return { width: length(x, width), height: length(y, height) }
}

/** Without what a calculation with fractions adds to a whole number. */
function rounded(value: number): number {
  return Math.round(value * 1e6) / 1e6
}

/** The display that holds most of a rectangle. */
function displayOf({ x, y, width = 1, height = 1 }: Point & Partial<Rectangle>): FakeDisplay {
  const shared = desk.displays.map(({ bounds }) => overlapArea(bounds, { x, y, width, height }))
  return desk.displays[shared.indexOf(Math.max(...shared))]!
}

export const fakeElectron = {
  app: { isPackaged: true, getAppPath: () => '/app' },
  BrowserWindow: FakeWindow,
  nativeTheme: new EventEmitter(),
  screen: Object.assign(new EventEmitter(), {
    getAllDisplays: () => desk.displays,
    getPrimaryDisplay: () => desk.displays[0],
    getCursorScreenPoint: () => desk.pointer,
    getDisplayMatching: displayOf,
    getDisplayNearestPoint: displayOf,
  }),
}
