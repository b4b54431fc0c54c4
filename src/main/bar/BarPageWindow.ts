import {
  BrowserWindow,
  type BrowserWindowConstructorOptions,
  nativeTheme,
  screen,
  type WebContents,
} from 'electron'
import type { Channel } from '../../shared/channels'
import { discardWindow, loadView, securePreferences, sendToPage, whenPainted } from '../windows/pages'
import { placeWindow } from '../windows/placeWindow'
import type { Rectangle } from '../windows/rectangles'
import { placeOf } from './devicePixels'

/** Milliseconds after which Linux has done all that a change of a window brings with it. */
const settleMs = 200

export interface BarPageWindowOptions {
  platform: string
  bounds: Rectangle
  /** Its page loads, for the first time or again. */
  onLoading: () => void
  onPainted: () => void
}

interface Kind {
  view: 'bar' | 'scene'
  query?: Readonly<Record<string, string>>
  zoomMode: Parameters<WebContents['setZoomMode']>[0]
  window: BrowserWindowConstructorOptions
}

/** One of the score bar's two windows. It is made hidden, and once thrown away it tells nothing more. */
export class BarPageWindow {
  readonly window: BrowserWindow
  isPainted = false
  private ignoresMouse = false
  private isGone = false
  private settled: NodeJS.Timeout | undefined
  private readonly platform: string
  private asked: Rectangle

  constructor(options: BarPageWindowOptions, kind: Kind) {
    const { platform, bounds, onLoading, onPainted } = options
    this.platform = platform
    this.asked = bounds
    this.window = new BrowserWindow({ ...windowOptions(platform), ...bounds, ...kind.window })
    const { window } = this
    const { webContents } = window
    window.on('page-title-updated', (event) => event.preventDefault())
    const setZoomMode = () => webContents.setZoomMode(kind.zoomMode)
    setZoomMode()
    webContents.on('dom-ready', setZoomMode)
    webContents.on('did-start-loading', this.whileHere(onLoading))
    whenPainted(
      window,
      this.whileHere(() => {
        this.isPainted = true
        onPainted()
      }),
    )
    // The page's own events tell of a load that failed.
    loadView(window, kind.view, kind.query).catch(() => {})
  }

  /** A listener that hears nothing of a window that was thrown away. */
  whileHere<Values extends unknown[]>(run: (...values: Values) => void): (...values: Values) => void {
    return (...values) => {
      if (!this.isGone) run(...values)
    }
  }

  get facts() {
    const { window, ignoresMouse } = this
    return {
      bounds: window.getBounds(),
      ignoresMouse,
      isFocusable: window.isFocusable(),
      isVisible: window.isVisible(),
    }
  }

  /** Every click goes to what lies under the window. */
  ignoreMouse(): void {
    this.ignoresMouse = true
    this.window.setIgnoreMouseEvents(true)
    if (this.platform !== 'linux') return
    nativeTheme.on('updated', this.changed)
    screen.on('display-metrics-changed', this.changed)
    this.window.once('closed', () => {
      nativeTheme.off('updated', this.changed)
      screen.off('display-metrics-changed', this.changed)
      clearTimeout(this.settled)
    })
  }

  /** On Linux a window that has changed in any way takes clicks again, at once or a little later. */
  private readonly changed = () => {
    if (!this.ignoresMouse || this.platform !== 'linux') return
    const { window } = this
    window.setIgnoreMouseEvents(true)
    clearTimeout(this.settled)
    this.settled = setTimeout(() => window.setIgnoreMouseEvents(true), settleMs)
  }

  get bounds(): Rectangle {
    const { scaleFactor } = screen.getDisplayMatching(this.asked)
    return placeOf(this.window.getBounds(), this.asked, scaleFactor)
  }

  setBounds(bounds: Rectangle): void {
    this.asked = bounds
    placeWindow(this.window, bounds)
    this.changed()
  }

  show(onTop: boolean): void {
    this.window.showInactive()
    this.setOnTop(onTop)
    this.changed()
  }

  setOnTop(onTop: boolean): void {
    if (onTop) this.window.setAlwaysOnTop(true, barWindowLevel(this.platform))
    else this.window.setAlwaysOnTop(false)
  }

  send(channel: Channel, message: unknown): void {
    sendToPage(this.window, channel, message)
  }

  discard(): void {
    this.isGone = true
    discardWindow(this.window)
  }

  destroy(): void {
    this.isGone = true
    if (!this.window.isDestroyed()) this.window.destroy()
  }
}

/** On Windows most other levels would put the window right behind the taskbar. */
function barWindowLevel(platform: string): 'pop-up-menu' | 'floating' {
  return platform === 'win32' ? 'pop-up-menu' : 'floating'
}

function windowOptions(platform: string): BrowserWindowConstructorOptions {
  return {
    show: false,
    frame: false,
    transparent: true,
    backgroundColor: '#00000000',
    hasShadow: false,
    resizable: false,
    minimizable: false,
    maximizable: false,
    fullscreenable: false,
    skipTaskbar: true,
    focusable: false,
    alwaysOnTop: true,
    // The pages draw their own.
    ...(platform === 'linux' && { roundedCorners: false }),
    // A scene opens, runs and closes on time whatever has the focus.
    webPreferences: { ...securePreferences(), backgroundThrottling: false },
  }
}
