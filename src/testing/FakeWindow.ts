import { EventEmitter } from 'node:events'
import type { Rectangle } from '../main/windows/rectangles'

const display = (x: number) => ({
  bounds: { x, y: 0, width: 1920, height: 1080 },
  workArea: { x, y: 0, width: 1920, height: 1040 },
})

/** Two displays side by side, each with a taskbar at its bottom. */
export const desk = {
  displays: [display(0), display(1920)],
  pointer: { x: 0, y: 0 },
  /** Every window made, also those that have gone. */
  windows: [] as FakeWindow[],
}

/**
 * A window of a desktop on which everything happens at once, with a page that loads and paints when told to:
 *
 *   vi.mock('electron', async () => (await import('../../testing/FakeWindow')).fakeElectron)
 */
export class FakeWindow extends EventEmitter {
  readonly webContents = Object.assign(new EventEmitter(), {
    loadURL: async () => {},
    isDestroyed: () => this.destroyed,
    send: (channel: string, payload: unknown) => void this.sent.push([channel, payload]),
  })
  readonly sent: [channel: string, payload: unknown][] = []
  /** What a person would notice, in order. */
  readonly calls: string[] = []
  bounds: Rectangle
  private visible = false
  private destroyed = false

  constructor(readonly options: Electron.BrowserWindowConstructorOptions) {
    super()
    const { x = 0, y = 0, width = 0, height = 0 } = options
    this.bounds = { x, y, width, height }
    desk.windows.push(this)
  }

  isDestroyed = () => this.destroyed
  isVisible = () => this.visible
  getBounds = () => this.bounds
  setBounds = (bounds: Rectangle) => {
    this.bounds = bounds
  }
  setAlwaysOnTop = (_on: boolean, level: string) => void this.calls.push(level)
  moveTop = () => void this.calls.push('top')
  focus = () => void this.calls.push('focus')

  show(): void {
    this.visible = true
    this.calls.push('show')
    this.emit('show')
  }

  hide(): void {
    this.visible = false
    this.calls.push('hide')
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
}

const displayAt = ({ x }: { x: number }) => desk.displays[x < 1920 ? 0 : 1]

export const fakeElectron = {
  app: { isPackaged: true, getAppPath: () => '/app' },
  BrowserWindow: FakeWindow,
  screen: {
    getAllDisplays: () => desk.displays,
    getPrimaryDisplay: () => desk.displays[0],
    getCursorScreenPoint: () => desk.pointer,
    getDisplayMatching: displayAt,
    getDisplayNearestPoint: displayAt,
  },
}
