import { BrowserWindow, screen } from 'electron'
import { Channel } from '../../shared/channels'
import type { Navigation } from '../../shared/Navigation'
import type { SystemInfo } from '../../shared/SystemInfo'
import { appWindowBackground, type ContrastColours, titleBarOverlayFor } from './captionColours'
import { loadView, securePreferences, sendToPage, whenHeadingPainted } from './pages'
import { centredIn, keepOnScreen, type Rectangle } from './rectangles'
import type { WindowStateStore } from './WindowStateStore'

export const appWindowSize = { width: 960, height: 680 }
export const appWindowMinimum = { width: 420, height: 560 }

interface Options {
  state: WindowStateStore
  system: () => SystemInfo
  contrast: () => ContrastColours | undefined
  isExiting: () => boolean
  icon: string
  /** Called with each new window, before its page loads. */
  onCreated: (window: BrowserWindow) => void
  onVisibilityChange: () => void
  /** The person closed the window, and the program goes on. */
  onClosedToTray: () => void
}

/** The main window. It exists while it is open; the next opening makes a new one. */
export class AppWindow {
  private current: BrowserWindow | undefined
  private isLoaded = false
  /** It comes forward by itself, once its page has a heading. */
  private isComing = false
  /** It was maximised when it was last open, and has not been shown yet. */
  private opensMaximized = false
  /** The last route asked for before the page had loaded. */
  private pendingRoute: Navigation | undefined

  constructor(private readonly options: Options) {}

  get window(): BrowserWindow | undefined {
    return this.current?.isDestroyed() ? undefined : this.current
  }

  get isVisible(): boolean {
    const { window } = this
    return window?.isVisible() === true && !window.isMinimized()
  }

  /** Makes the window if there is none. With `show` it comes forward, a new one once its page has a heading. */
  create(show: boolean): BrowserWindow {
    const existing = this.window
    if (existing) {
      if (show) this.appear(existing)
      return existing
    }
    const window = this.make()
    this.current = window
    this.isLoaded = false
    this.opensMaximized = this.options.state.appWindow?.maximized === true
    this.isComing = show
    // Whoever has asked again meanwhile has it already, and may have put it away.
    if (show) whenHeadingPainted(window, () => this.isComing && this.appear(window))
    this.listenTo(window)
    this.options.onCreated(window)
    loadView(window, 'app').catch((error) => {
      // Closing a window ends its load; any other failure goes to the log of unhandled ones.
      if (!window.isDestroyed()) throw error
    })
    return window
  }

  show(navigation?: Navigation): void {
    if (navigation) this.pendingRoute = navigation
    // A link opens the window before it says where it leads: that is no reason to show it empty.
    if (!navigation || !this.isComing) this.create(true)
    if (this.isLoaded) this.sendPendingRoute()
  }

  /** Takes on a change of theme, contrast or window materials. */
  applySystem(system: SystemInfo): void {
    const { window } = this
    if (!window) return
    try {
      window.setTitleBarOverlay(titleBarOverlayFor(system, this.options.contrast()))
    } catch {
      // Not every platform can change it later.
    }
    window.setBackgroundColor(appWindowBackground(system))
  }

  /** The program quits. */
  destroy(): void {
    const { window } = this
    if (!window) return
    this.rememberPlace(window)
    window.destroy()
  }

  private appear(window: BrowserWindow): void {
    this.isComing = false
    if (this.opensMaximized) {
      this.opensMaximized = false
      // Shows the window, and says so there and then: whoever listens to it must be there already.
      window.maximize()
    }
    bringForward(window)
  }

  private make(): BrowserWindow {
    const { state, system, contrast, icon } = this.options
    const facts = system()
    return new BrowserWindow({
      ...appWindowPlace(
        state.appWindow?.bounds,
        screen.getPrimaryDisplay().workArea,
        screen.getAllDisplays().map(({ workArea }) => workArea),
      ),
      show: false,
      minWidth: appWindowMinimum.width,
      minHeight: appWindowMinimum.height,
      title: 'Tallyfin',
      icon,
      titleBarStyle: 'hidden',
      titleBarOverlay: titleBarOverlayFor(facts, contrast()),
      backgroundColor: appWindowBackground(facts),
      ...(facts.backdropMaterials && { backgroundMaterial: 'mica' as const }),
      webPreferences: securePreferences(),
    })
  }

  private listenTo(window: BrowserWindow): void {
    const { onVisibilityChange, onClosedToTray, isExiting } = this.options
    const remember = () => this.rememberPlace(window)
    window.webContents.on('did-finish-load', () => {
      this.isLoaded = true
      this.sendPendingRoute()
    })
    // The page is loaded again, and hears nothing until then.
    window.webContents.on('render-process-gone', () => {
      this.isLoaded = false
    })
    window.on('page-title-updated', (event) => event.preventDefault())
    window.on('resize', remember)
    window.on('move', remember)
    window.on('maximize', remember)
    window.on('unmaximize', remember)
    window.on('show', onVisibilityChange)
    window.on('hide', onVisibilityChange)
    window.on('minimize', onVisibilityChange)
    window.on('restore', onVisibilityChange)
    window.on('close', () => {
      remember()
      if (!isExiting()) onClosedToTray()
    })
    window.on('closed', () => {
      if (this.current === window) {
        this.current = undefined
        this.isLoaded = false
        this.isComing = false
      }
      onVisibilityChange()
    })
  }

  private sendPendingRoute(): void {
    if (!this.pendingRoute) return
    sendToPage(this.window, Channel.navigate, this.pendingRoute)
    this.pendingRoute = undefined
  }

  private rememberPlace(window: BrowserWindow): void {
    if (window.isDestroyed() || !window.isVisible() || window.isMinimized() || window.isFullScreen()) return
    this.options.state.setAppWindow(window.getNormalBounds(), window.isMaximized())
  }
}

/** Where a new main window opens: where it was, as far as the displays of now allow. */
export function appWindowPlace(
  saved: Rectangle | undefined,
  primaryWorkArea: Rectangle,
  workAreas: readonly Rectangle[],
): Rectangle {
  const first = centredIn(primaryWorkArea, appWindowSize)
  if (!saved) return first
  const bounds = {
    ...saved,
    width: Math.max(saved.width, appWindowMinimum.width),
    height: Math.max(saved.height, appWindowMinimum.height),
  }
  return keepOnScreen(bounds, workAreas, first)
}

function bringForward(window: BrowserWindow): void {
  if (window.isMinimized()) window.restore()
  window.show()
  if (!window.isDestroyed()) window.focus()
}
