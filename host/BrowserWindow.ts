/*
 * Joins a window to one page view that fills it, and ties their events and their ends together.
 * The constructor makes the view, passes the page's full-screen, title, paint and end events on to
 * the window, and shows the window last. Loading, reloading and capturing go straight to the page.
 * Closing runs through the page too: `leave` asks it to close, and its `destroyed` event destroys
 * the window, while `releaseContent` ends a page that is still there.
 */
import type { BrowserWindowConstructorOptions, LoadFileOptions, LoadURLOptions } from 'electron'
import { app } from './app'
import { BaseWindow } from './BaseWindow'
import { openWindows } from './openObjects'
import { preventable } from './preventable'
import { WebContentsView } from './View'
import type { WebContents } from './webContents'

/** A window that is filled by one page. */
export class BrowserWindow extends BaseWindow {
  readonly #contents: WebContents
  readonly #isTransparent: boolean
  #isFollowingHangs = false

  constructor(options: BrowserWindowConstructorOptions = {}) {
    // Hidden at first, whatever was asked: `show` is applied at the very end, after the page is
    // wired up and `browser-window-created` has gone out.
    super({ ...options, show: false } as object, 'BrowserWindow')
    const view = new WebContentsView({ webPreferences: options.webPreferences })
    this.setContentView(view)
    this.#contents = view.webContents
    this.#contents.on('enter-html-full-screen', () => this.emit('enter-html-full-screen'))
    this.#contents.on('leave-html-full-screen', () => this.emit('leave-html-full-screen'))
    this.on('newListener', (name) => name === 'unresponsive' && this.#followHangs())
    this.#contents.on('-stays', () => this.stay())
    this.#contents.once('destroyed', () => this.destroy())
    this.#contents.once('-painted', () => {
      // After the frame itself, so that the window shows it at once.
      setImmediate(() => {
        // A window that is already on show has no use for the event, and one destroyed since the
        // paint gets none.
        if (!this.isDestroyed() && !this.isVisible()) this.emit('ready-to-show')
      })
    })
    this.#contents.on('page-title-updated', (_event, title: string) => {
      if (!this.isDestroyed() && preventable(this, 'page-title-updated', title, true)) this.setTitle(title)
    })
    this.#isTransparent = options.transparent ?? false
    if (options.backgroundColor && !options.transparent)
      this.#contents.drawing.setBackground(options.backgroundColor)
    if (options.transparent) {
      this.#contents.drawing.watchOutline((outline) => {
        if (!this.isDestroyed()) this.top.setShape(outline)
      })
    }
    app.emit('browser-window-created', {}, this)
    if (options.show ?? true) this.show()
  }

  static override getAllWindows(): BrowserWindow[] {
    // The lookups by focus, id and page build on this list, so they give null for an open window
    // of another class.
    return [...openWindows].filter((window) => window instanceof BrowserWindow)
  }

  static override getFocusedWindow(): BrowserWindow | null {
    return BrowserWindow.getAllWindows().find((window) => window.isFocused()) ?? null
  }

  static override fromId(id: number): BrowserWindow | null {
    return BrowserWindow.getAllWindows().find((window) => window.id === id) ?? null
  }

  static fromWebContents(contents: WebContents): BrowserWindow | null {
    return BrowserWindow.getAllWindows().find((window) => window.webContents === contents) ?? null
  }

  get webContents(): WebContents {
    return this.#contents
  }

  override setBackgroundColor(colour: string): void {
    super.setBackgroundColor(colour)
    // As in the constructor, the page of a transparent window is given no colour.
    if (!this.#isTransparent) this.#contents.drawing.setBackground(colour)
  }

  override setIgnoreMouseEvents(ignore: boolean): void {
    super.setIgnoreMouseEvents(ignore)
    this.#contents.takesMouse = !ignore
  }

  loadFile(path: string, options?: LoadFileOptions): Promise<void> {
    return this.#contents.loadFile(path, options)
  }

  loadURL(url: string, options?: LoadURLOptions): Promise<void> {
    return this.#contents.loadURL(url, options)
  }

  reload(): void {
    this.#contents.reload()
  }

  capturePage() {
    return this.#contents.capturePage()
  }

  #followHangs(): void {
    // Each new `unresponsive` listener leads here; without the flag, a second one would make the
    // window emit both events twice.
    if (this.#isFollowingHangs) return
    this.#isFollowingHangs = true
    for (const name of ['unresponsive', 'responsive']) this.#contents.on(name, () => this.emit(name))
  }

  /** The page goes first, and may refuse. */
  protected override leave(): void {
    this.#contents.close({ waitForBeforeUnload: true })
  }

  protected override releaseContent(): void {
    if (!this.#contents.isDestroyed()) this.#contents.destroy()
  }
}
