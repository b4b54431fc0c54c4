import { BrowserWindow, screen } from 'electron'
import type { SystemInfo } from '../../shared/SystemInfo'
import { clearOf, flyoutBounds } from './flyoutPlace'
import { discardWindow, loadView, securePreferences, whenPainted } from './pages'
import { placeWindow } from './placeWindow'
import { overlapArea, type Rectangle } from './rectangles'

const flyoutWidth = 360
const firstHeight = 420
const largestHeight = 2000
/** Milliseconds in which a click that took the focus from the flyout, and so hid it, doesn't open it again. */
const sameClickMs = 300

interface Options {
  system: () => Pick<SystemInfo, 'platform' | 'backdropMaterials'>
  /** The tray icon's place on the screen, where the system tells it. */
  trayBounds: () => Rectangle | undefined
  /** What the score bar takes with its scenes, and then alone; nothing while there is none. */
  barTakes: () => readonly Rectangle[]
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
  private lastBlurHideAt = Number.NEGATIVE_INFINITY
  /** What it leaves to the score bar, which it does until it closes: it is being read. */
  private avoided: readonly Rectangle[] = []

  constructor(private readonly options: Options) {}

  get isVisible(): boolean {
    return this.window?.isVisible() === true
  }

  /** The tray icon was clicked. */
  toggle(): void {
    if (this.isVisible) this.hide()
    else if (performance.now() - this.lastBlurHideAt > sameClickMs) this.show()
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

  /** The score bar has come, or was put elsewhere. It lies over the flyout. */
  makeWayForBar(): void {
    const { window } = this
    const [taken] = this.options.barTakes()
    if (window && this.isVisible && taken && overlapArea(window.getBounds(), taken) > 0) this.place(window)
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
    this.avoided = []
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
      title: 'Tallyfin',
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
      this.lastBlurHideAt = performance.now()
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
    const stands = this.isVisible ? window.getBounds() : undefined
    const at = tray ?? stands
    const { bounds, workArea } = at
      ? screen.getDisplayMatching(at)
      : screen.getDisplayNearestPoint(screen.getCursorScreenPoint())
    const { platform } = this.options.system()
    const size = { width: flyoutWidth, height: this.height }
    const place = flyoutBounds({ ...(tray && { tray }), display: bounds, workArea, size, platform })
    const taken = this.options.barTakes()
    if (taken.length > 0) this.avoided = taken
    placeWindow(window, clearOf(place, this.avoided, workArea, stands))
  }
}
