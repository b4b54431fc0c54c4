import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { app, type BaseWindow, BrowserWindow, type WebContents, type WebPreferences } from 'electron'
import type { Channel } from '../../shared/channels'

export type View = 'app' | 'flyout' | 'bar' | 'scene' | 'alarm' | 'stream' | 'audio' | 'share'

/** A window that never says it has painted is shown this long after its page has loaded. */
export const readyFallbackMs = 1000

/** A page that paints no heading keeps its window back no longer than this. */
const headingPatienceMs = 1000

/** Runs in the page, and settles once it has painted a heading. A window that isn't shown soon runs out of frames. */
const headingPainted = `new Promise((resolve) => {
  const look = () => {
    if (!document.querySelector('h1, h2')) return
    observer.disconnect()
    requestAnimationFrame(() => requestAnimationFrame(resolve))
    setTimeout(resolve, 100)
  }
  const observer = new MutationObserver(look)
  observer.observe(document, { childList: true, subtree: true })
  look()
})`

/** The one page that every window shows, without its query. */
export function appPageUrl(): string {
  const developmentServer = app.isPackaged ? undefined : process.env.ELECTRON_RENDERER_URL
  return developmentServer ?? pathToFileURL(join(app.getAppPath(), 'out/renderer/index.html')).href
}

/** Loads the application page, which draws the view; settles as the load does. */
export function loadView(
  target: { webContents: WebContents },
  view: View,
  more: Readonly<Record<string, string>> = {},
): Promise<void> {
  const url = new URL(appPageUrl())
  url.search = new URLSearchParams({ view, ...more }).toString()
  return target.webContents.loadURL(url.href)
}

/** The settings of every page. Without the bridge a page has no way to the main process at all. */
export function securePreferences(withBridge = true): WebPreferences {
  return {
    ...(withBridge && { preload: join(app.getAppPath(), 'out/preload/index.cjs') }),
    sandbox: true,
    contextIsolation: true,
    nodeIntegration: false,
    nodeIntegrationInWorker: false,
    webSecurity: true,
    allowRunningInsecureContent: false,
    spellcheck: false,
    navigateOnDragDrop: false,
  }
}

/** The one way a message goes to a window's page. Answers whether it was sent. */
export function sendToPage(window: BrowserWindow | undefined, channel: Channel, payload: unknown): boolean {
  if (!window || window.isDestroyed() || window.webContents.isDestroyed()) return false
  try {
    window.webContents.send(channel, payload)
    return true
  } catch {
    return false
  }
}

/** The window whose own page this is. A page in a view, beside others in a window, has none. */
export function windowOf(page: WebContents): BrowserWindow | undefined {
  return BrowserWindow.getAllWindows().find((window) => !window.isDestroyed() && window.webContents === page)
}

/** Throws a window away, also from inside one of its own events, where it can't be destroyed. */
export function discardWindow(window: BaseWindow | undefined): void {
  if (!window || window.isDestroyed()) return
  window.hide()
  setImmediate(() => {
    if (!window.isDestroyed()) window.destroy()
  })
}

/** Runs once, when the window's page has painted. */
export function whenPainted(window: BrowserWindow, run: () => void): void {
  let fallback: NodeJS.Timeout | undefined
  let isDone = false
  const painted = () => {
    clearTimeout(fallback)
    if (isDone || window.isDestroyed()) return
    isDone = true
    run()
  }
  window.once('ready-to-show', painted)
  window.webContents.once('did-finish-load', () => {
    if (!isDone) fallback = setTimeout(painted, readyFallbackMs)
  })
}

/**
 * The same, once the page has painted a heading. `ready-to-show` is of no use for it: it comes with the first layout, when
 * the page is empty, and to a hidden window of a Wayland app often not at all.
 */
export function whenHeadingPainted(window: BrowserWindow, run: () => void): void {
  window.webContents.once('did-finish-load', () => {
    const late = new Promise((resolve) => setTimeout(resolve, headingPatienceMs))
    // A page that is lost meanwhile may answer never, or with a failure.
    const painted = window.webContents.executeJavaScript(headingPainted).catch(() => late)
    void Promise.race([painted, late]).then(() => {
      if (!window.isDestroyed()) run()
    })
  })
}
