import { BrowserWindow, screen } from 'electron'
import type { SystemInfo } from '../../shared/SystemInfo'
import { trayClickOpens } from '../tray/trayHabits'
import { clearOfBar, flyoutBounds } from './flyoutPlace'
import { discardWindow, loadView, securePreferences, whenPainted } from './pages'
import { placeWindow } from './placeWindow'
import type { Rectangle } from './rectangles'

const flyoutWidth = 360
const firstHeight = 420
const largestHeight = 2000

interface Options {
  system: () => Pick<SystemInfo, 'platform' | 'backdropMaterials'>
  /** The tray icon's place on the screen, where the system tells it. */
  trayBounds: () => Rectangle | undefined
  /** Of the score bar while it is shown. */
  barBounds: () => Rectangle | undefined
  onVisibilityChange: () => void
  log: (line: string) => void
}

/** The panel at the tray icon. It exists while it is open, and closes as soon as the person turns to something else. */
export class FlyoutWindow {
  private current: BrowserWindow | undefined
  /** What the page last asked for, also for the next window. */
  private height = firstHeight
  /** The window has yet to paint before it can be shown. */
  private showWhenReady = false
  private lastBlurHideAt: number | undefined

  constructor(private readonly options: Options) {}

  get isVisible(): boolean {
    return this.window?.isVisible() === true
  }

  /** The tray icon was clicked. */
  toggle(): void {
    if (this.isVisible) this.hide()
    else if (trayClickOpens(this.lastBlurHideAt, Date.now())) this.show()
  }

  show(): void {
    const { window } = this
    if (window && !this.showWhenReady) {
      this.reveal(window)
    } else {
      this.showWhenReady = true
      if (!window) this.create()
    }
  }

  hide(): void {
    const { window } = this
    this.forget()
    discardWindow(window)
  }

  /** In CSS pixels, as the page reports it. */
  setContentHeight(reported: number): void {
    if (!Number.isFinite(reported) || reported <= 0) return
    const height = Math.round(Math.min(reported, largestHeight))
    if (height === this.height) return
    this.height = height
    if (this.window && this.isVisible) this.place(this.window)
  }

  /** The program quits. */
  destroy(): void {
    const { window } = this
    this.forget()
    window?.destroy()
  }

  private get window(): BrowserWindow | undefined {
    return this.current?.isDestroyed() ? undefined : this.current
  }

  private forget(): void {
    this.current = undefined
    this.showWhenReady = false
  }

  private create(): void {
    const { system, log } = this.options
    const window = new BrowserWindow({
      width: flyoutWidth,
      height: this.height,
      show: false,
      frame: false,
      resizable: false,
      movable: false,
      minimizable: false,
      maximizable: false,
      fullscreenable: false,
      skipTaskbar: true,
      title: 'Tallyfin quick view',
      backgroundColor: '#00000000',
      ...(system().backdropMaterials ? { backgroundMaterial: 'acrylic' as const } : { transparent: true }),
      webPreferences: securePreferences(),
    })
    this.current = window
    window.setAlwaysOnTop(true, 'pop-up-menu')
    whenPainted(window, () => {
      if (this.current !== window || !this.showWhenReady) return
      this.showWhenReady = false
      this.reveal(window)
    })
    this.listenTo(window)
    loadView(window, 'flyout').catch((error) => {
      // Closing a window ends its load.
      if (!window.isDestroyed()) log(`The flyout could not be loaded: ${error}`)
    })
  }

  private listenTo(window: BrowserWindow): void {
    const { onVisibilityChange } = this.options
    window.on('page-title-updated', (event) => event.preventDefault())
    window.on('show', onVisibilityChange)
    window.on('hide', onVisibilityChange)
    window.on('blur', () => {
      if (this.current !== window || !this.isVisible) return
      this.lastBlurHideAt = Date.now()
      this.hide()
    })
    window.webContents.on('before-input-event', (event, { type, key }) => {
      if (type !== 'keyDown' || key !== 'Escape') return
      event.preventDefault()
      if (this.current === window) this.hide()
    })
    window.on('closed', () => {
      if (this.current === window) this.forget()
      onVisibilityChange()
    })
  }

  private reveal(window: BrowserWindow): void {
    this.place(window)
    window.show()
    window.focus()
  }

  private place(window: BrowserWindow): void {
    const tray = this.options.trayBounds()
    const { bounds, workArea } = tray
      ? screen.getDisplayMatching(tray)
      : screen.getDisplayNearestPoint(screen.getCursorScreenPoint())
    const { platform } = this.options.system()
    const size = { width: flyoutWidth, height: this.height }
    const place = flyoutBounds({ ...(tray && { tray }), display: bounds, workArea, size, platform })
    // On Linux the bar lies over every other window, whichever is raised.
    const bar = platform === 'linux' ? this.options.barBounds() : undefined
    placeWindow(window, bar ? clearOfBar(place, bar, workArea) : place)
  }
}
