/*
 * Offers the window interface of Electron on top of a `TopWindow`, which does the work on the
 * desktop. Calls go down to `top`; what happens on the desktop comes back as its events, which
 * `#hear` turns into the events that the app knows. Bounds and states are read from `top`, while a
 * few remembered values serve to tell real changes from repeated news. Open windows are kept in
 * the shared `openWindows`, which a window enters in its constructor and leaves in `destroy`.
 * Closing has two stages: `close` may be refused, `destroy` may not.
 */
import type { BaseWindowConstructorOptions, Point, Rectangle, TitleBarOverlayOptions } from 'electron'
import { ApiEmitter, type ApiName } from './ApiEmitter'
import { app } from './app'
import { colourOf } from './colour'
import type { CaptionColours } from './desktop/CaptionButtons'
import type { AtomName } from './desktop/Desktop'
import { sameRectangle, TopWindow } from './desktop/TopWindow'
import { markDestroyed } from './markDestroyed'
import { warnOfMissing } from './missing'
import { nativeTheme } from './nativeTheme'
import { openWindows } from './openObjects'
import { warnOfWindowOptions } from './options'
import type { DragPhase } from './pageMessages'
import { platform } from './platform'
import { preventable } from './preventable'
import { record } from './records'
import { View } from './View'

const kinds: Record<string, AtomName> = {
  dock: '_NET_WM_WINDOW_TYPE_DOCK',
  notification: '_NET_WM_WINDOW_TYPE_NOTIFICATION',
  splash: '_NET_WM_WINDOW_TYPE_SPLASH',
  toolbar: '_NET_WM_WINDOW_TYPE_TOOLBAR',
}

/**
 * Raised before it is used, so the first window gets 1 and no id is given twice.
 */
let lastId = 0

/** A window on the desktop, with nothing in it. */
export class BaseWindow extends ApiEmitter {
  /** @internal */
  readonly top: TopWindow
  contentView = new View()
  /** @internal True from an accepted `close` on. */
  closing = false
  readonly #id: number
  readonly #parent: BaseWindow | undefined
  readonly #children = new Set<BaseWindow>()
  readonly #focusable: boolean
  #title: string
  /** Where the window stood when its listeners were last told. */
  #bounds: Rectangle
  /**
   * The last bounds that were neither maximized nor full screen, kept so that `getNormalBounds`
   * can answer during those states.
   */
  #normalBounds: Rectangle
  #resizable: boolean
  readonly #movable: boolean
  /** Where in the window the person has taken hold of it. */
  #grip: Point = { x: 0, y: 0 }
  #minimum: [number, number]
  #maximum: [number, number]
  #opacity = 1
  #caption: CaptionColours = { background: 0xffffff, symbols: 0, height: 32 }
  #destroyed = false

  constructor(options: BaseWindowConstructorOptions = {}, name: ApiName = 'BaseWindow') {
    super(name)
    warnOfWindowOptions(options)
    lastId += 1
    this.#id = lastId
    this.#parent = options.parent as unknown as BaseWindow | undefined
    // Enters itself with the parent, whose `destroy` takes along whatever is in that set.
    this.#parent?.children.add(this)
    this.#focusable = options.focusable ?? true
    this.#resizable = options.resizable ?? true
    this.#movable = options.movable ?? true
    this.#title = options.title ?? app.getName()
    this.#minimum = [options.minWidth ?? 0, options.minHeight ?? 0]
    this.#maximum = [options.maxWidth ?? 0, options.maxHeight ?? 0]
    const { desktop } = platform()
    // Either `frame: false` or a title bar style other than `default` takes the frame away. A
    // position counts as given only with both `x` and `y`, the same condition as in
    // `#firstBounds`. Types without an entry in `kinds` become normal windows.
    this.top = new TopWindow(desktop, {
      bounds: this.#firstBounds(options),
      placed: options.x !== undefined && options.y !== undefined,
      frame: (options.frame ?? true) && (options.titleBarStyle ?? 'default') === 'default',
      managed: this.#focusable,
      background: colourOf(options.backgroundColor ?? '#FFF'),
      kind: kinds[options.type ?? ''] ?? '_NET_WM_WINDOW_TYPE_NORMAL',
      appName: app.getName(),
      parent: this.#parent?.top,
    })
    // Read back from `top`, so that the first comparison in `#placed` starts from what the window
    // really has.
    this.#bounds = this.top.bounds
    this.#normalBounds = this.top.bounds
    this.top.setTitle(this.#title)
    this.#limit()
    if (options.titleBarOverlay)
      this.setTitleBarOverlay(options.titleBarOverlay === true ? {} : options.titleBarOverlay)
    if (options.alwaysOnTop) this.top.setState('above', true)
    if (options.fullscreen) this.top.setState('fullscreen', true)
    if (options.opacity !== undefined) this.setOpacity(options.opacity)
    if (options.transparent) {
      // What a page draws in it gives it its shape.
      this.top.setShape([])
      this.top.pages.showsThrough = true
    }
    // Has to come before the window is shown, or the first focus and placement could go by
    // unheard.
    this.#hear()
    // Not idle, though the view is the same: this gives the first view its size and attaches it to
    // `top`.
    this.setContentView(this.contentView)
    openWindows.add(this)
    // The `show` of this call is sent inside the constructor, before its caller can have added a
    // listener.
    if (options.show ?? true) this.show()
  }

  static getAllWindows(): BaseWindow[] {
    return [...openWindows]
  }

  static getFocusedWindow(): BaseWindow | null {
    return [...openWindows].find((window) => window.isFocused()) ?? null
  }

  static fromId(id: number): BaseWindow | null {
    return [...openWindows].find((window) => window.id === id) ?? null
  }

  get id(): number {
    return this.#id
  }

  isDestroyed(): boolean {
    return this.#destroyed
  }

  /**
   * A visible window is still passed on to `top`, but `show` is sent only when it was hidden
   * before.
   */
  show(): void {
    const wasVisible = this.top.mapped
    this.top.show(true)
    if (!wasVisible) this.emit('show')
  }

  showInactive(): void {
    if (this.top.mapped) return
    this.top.show(false)
    this.emit('show')
  }

  hide(): void {
    if (!this.top.mapped) return
    this.top.hide()
    this.emit('hide')
  }

  isVisible(): boolean {
    return this.top.mapped
  }

  focus(): void {
    if (this.top.mapped) this.top.activate()
  }

  blur(): void {
    warnOfMissing('way to take the focus from a window (blur)')
  }

  isFocused(): boolean {
    return this.top.focused
  }

  isFocusable(): boolean {
    return this.#focusable
  }

  moveTop(): void {
    this.top.raise()
  }

  /**
   * A refusal leaves `closing` false, so the window can be asked again. Once accepted, further
   * calls do nothing, and the window goes in a later turn through `leave`.
   */
  close(): void {
    if (this.closing || !preventable(this, 'close')) return
    this.closing = true
    this.leave()
  }

  /**
   * Sends no `close`, so nobody can refuse. The flag is set first, which makes a repeated call,
   * also one from a listener, return at once. Children go before their parent, from a copy of the
   * set, because each child deletes itself from it. `closed` is sent when the window has already
   * left `openWindows`, and the app is told last.
   */
  destroy(): void {
    if (this.#destroyed) return
    this.#destroyed = true
    this.closing = true
    for (const child of [...this.#children]) child.destroy()
    this.#parent?.children.delete(this)
    openWindows.delete(this)
    this.releaseContent()
    this.top.destroy()
    markDestroyed(this)
    this.emit('closed')
    app.windowClosed()
  }

  getBounds(): Rectangle {
    return { ...this.top.bounds }
  }

  getContentBounds(): Rectangle {
    return this.getBounds()
  }

  getNormalBounds(): Rectangle {
    return { ...this.#normalBounds }
  }

  /**
   * What is left out stays as it is. Values are rounded and sizes held to at least 1: a width of
   * 0.4 rounds to 0 and becomes 1.
   */
  setBounds(bounds: Partial<Rectangle>): void {
    const before = this.top.bounds
    const after = {
      x: Math.round(bounds.x ?? before.x),
      y: Math.round(bounds.y ?? before.y),
      width: Math.max(1, Math.round(bounds.width ?? before.width)),
      height: Math.max(1, Math.round(bounds.height ?? before.height)),
    }
    // Equal bounds send neither `resize` nor `move`; only the frame is told.
    if (sameRectangle(before, after)) {
      this.top.frameChanged()
      return
    }
    this.top.setBounds(after)
    // Listeners hear of it before this returns. A later `configured` with the same bounds finds
    // `#bounds` up to date and sends nothing.
    this.#placed()
  }

  setContentBounds(bounds: Rectangle): void {
    this.setBounds(bounds)
  }

  getPosition(): number[] {
    return [this.top.bounds.x, this.top.bounds.y]
  }

  setPosition(x: number, y: number): void {
    this.setBounds({ x, y })
  }

  getSize(): number[] {
    return [this.top.bounds.width, this.top.bounds.height]
  }

  setSize(width: number, height: number): void {
    this.setBounds({ width, height })
  }

  getContentSize(): number[] {
    return this.getSize()
  }

  setContentSize(width: number, height: number): void {
    this.setSize(width, height)
  }

  center(): void {
    this.setBounds(centred(this.top.bounds))
  }

  setMinimumSize(width: number, height: number): void {
    this.#minimum = [width, height]
    this.#limit()
  }

  getMinimumSize(): number[] {
    return [...this.#minimum]
  }

  setMaximumSize(width: number, height: number): void {
    this.#maximum = [width, height]
    this.#limit()
  }

  getMaximumSize(): number[] {
    return [...this.#maximum]
  }

  setResizable(resizable: boolean): void {
    this.#resizable = resizable
    this.#limit()
  }

  isResizable(): boolean {
    return this.#resizable
  }

  /**
   * The state is set before a hidden window is shown, so that it needn't appear in its normal size
   * first.
   */
  maximize(): void {
    this.top.setState('maximized', true)
    if (!this.top.mapped) this.show()
  }

  unmaximize(): void {
    this.top.setState('maximized', false)
  }

  isMaximized(): boolean {
    return this.top.states.has('maximized')
  }

  minimize(): void {
    this.top.minimize()
  }

  /**
   * Leaves one state at a time: a minimized window that was maximized is brought back first, and
   * only another call unmaximizes it.
   */
  restore(): void {
    if (this.isMinimized()) this.top.activate()
    else this.unmaximize()
  }

  isMinimized(): boolean {
    return this.top.states.has('hidden')
  }

  setFullScreen(on: boolean): void {
    this.top.setState('fullscreen', on)
  }

  isFullScreen(): boolean {
    return this.top.states.has('fullscreen')
  }

  isNormal(): boolean {
    return !this.isMaximized() && !this.isMinimized() && !this.isFullScreen()
  }

  setAlwaysOnTop(on: boolean, _level?: string): void {
    if (this.isAlwaysOnTop() === on) return
    this.top.setState('above', on)
    this.emit('always-on-top-changed', {}, on)
  }

  isAlwaysOnTop(): boolean {
    return this.top.states.has('above')
  }

  /** On Linux the runtime leaves every window its entry in the taskbar. */
  setSkipTaskbar(_skip: boolean): void {}

  setVisibleOnAllWorkspaces(visible: boolean): void {
    this.top.setState('sticky', visible)
  }

  setIgnoreMouseEvents(ignore: boolean): void {
    this.top.ignoreMouse(ignore)
  }

  /**
   * An empty list is handed on as `undefined`, unlike the empty shape with which the constructor
   * starts a transparent window.
   */
  setShape(rectangles: Rectangle[]): void {
    this.top.setShape(rectangles.length > 0 ? rectangles : undefined)
  }

  setTitle(title: string): void {
    this.#title = title
    this.top.setTitle(title)
  }

  getTitle(): string {
    return this.#title
  }

  setBackgroundColor(colour: string): void {
    this.top.setBackground(colourOf(colour))
  }

  /**
   * Held between 0 and 1, so 1.5 is kept and read back as 1.
   */
  setOpacity(opacity: number): void {
    this.#opacity = Math.min(1, Math.max(0, opacity))
    this.top.setOpacity(this.#opacity)
  }

  getOpacity(): number {
    return this.#opacity
  }

  /**
   * The old view is detached before the new one is attached, which also lets the same view be
   * given again. The new one has its size by the time it is attached.
   */
  setContentView(view: View): void {
    this.contentView.attach(undefined)
    this.contentView = view
    this.#fill()
    view.attach(this.top)
  }

  getContentView(): View {
    return this.contentView
  }

  getParentWindow(): BaseWindow | null {
    return this.#parent ?? null
  }

  getChildWindows(): BaseWindow[] {
    return [...this.#children]
  }

  getMediaSourceId(): string {
    return `window:${this.top.id}:0`
  }

  /**
   * Whatever is left out keeps its last value: a call with only `color` changes neither the
   * symbols nor the height.
   */
  setTitleBarOverlay({ color, symbolColor, height }: TitleBarOverlayOptions): void {
    this.#caption = {
      background: color === undefined ? this.#caption.background : colourOf(color),
      symbols: symbolColor === undefined ? this.#caption.symbols : colourOf(symbolColor),
      height: height ?? this.#caption.height,
    }
    this.top.setCaption(this.#caption)
  }

  setOverlayIcon(overlay: unknown, description: string): void {
    record('window.setOverlayIcon', overlay, description)
  }

  setBackgroundMaterial(material: string): void {
    record('window.setBackgroundMaterial', material)
  }

  setAspectRatio(ratio: number): void {
    this.top.setLimits({ ratio })
  }

  setIcon(icon: unknown): void {
    record('window.setIcon', icon)
  }

  setMenu(_menu: unknown): void {}

  setHasShadow(_on: boolean): void {}

  setMinimizable(_on: boolean): void {}

  setMaximizable(_on: boolean): void {}

  setClosable(_on: boolean): void {}

  setFullScreenable(_on: boolean): void {}

  /** The drag region of a page in it moves the window. */
  private drag(phase: DragPhase, x: number, y: number): void {
    // Holds for the double click too, so a window that can't be moved isn't maximized from its
    // drag region either.
    if (!this.#movable) return
    if (phase === 'double') {
      if (!this.#resizable) return
      if (this.isMaximized()) this.unmaximize()
      else this.maximize()
    } else if (phase === 'start') {
      // Later phases subtract this from the pointer. With the window at x 100 and the pointer at
      // 130 the grip is 30, and a pointer at 180 puts the window at 150. A window that is
      // maximized, minimized or full screen doesn't follow.
      this.#grip = { x: x - this.top.bounds.x, y: y - this.top.bounds.y }
    } else if (this.isNormal()) this.setPosition(x - this.#grip.x, y - this.#grip.y)
  }

  /** @internal */
  get children(): Set<BaseWindow> {
    return this.#children
  }

  /** Goes for good, a little later than asked. */
  protected leave(): void {
    // Waits for the next turn, so whoever called `close` can finish with a living window. It may
    // have been destroyed in the meantime, hence the check.
    setImmediate(() => this.#destroyed || this.destroy())
  }

  /** Something in the window has refused to go. */
  protected stay(): void {
    // Without this `close` would return early from then on, and the window could never be asked
    // again.
    this.closing = false
    app.windowStays()
  }

  /** What a window holds goes with it. */
  protected releaseContent(): void {}

  #hear(): void {
    this.top.on('configured', () => this.#placed())
    this.top.on('focus', () => this.emit('focus', {}))
    this.top.on('blur', () => this.emit('blur', {}))
    this.top.on('closeAsked', () => this.close())
    this.top.on('drag', (phase, x, y) => this.drag(phase, x, y))
    this.top.on('caption', (action) => {
      // Any other action is the name of the method that carries it out.
      if (action !== 'maximize') this[action]()
      else if (this.isMaximized()) this.unmaximize()
      else this.maximize()
    })
    // `states` doesn't say what changed, so each state is compared with how it was last told. A
    // change of `above` alone sends nothing from here.
    const was = { maximized: false, hidden: false, fullscreen: false }
    this.top.on('states', () => {
      for (const [state, begun, ended] of [
        ['maximized', 'maximize', 'unmaximize'],
        ['hidden', 'minimize', 'restore'],
        ['fullscreen', 'enter-full-screen', 'leave-full-screen'],
      ] as const) {
        const is = this.top.states.has(state)
        if (is === was[state]) continue
        was[state] = is
        this.emit(is ? begun : ended)
      }
    })
  }

  #placed(): void {
    const before = this.#bounds
    const { bounds, states } = this.top
    // Stored before anything is sent, so a listener that sets the bounds again is compared with
    // the new place and not the old one.
    this.#bounds = bounds
    if (!states.has('maximized') && !states.has('fullscreen')) this.#normalBounds = bounds
    const isResized = before.width !== bounds.width || before.height !== bounds.height
    if (isResized) {
      // The content is resized first, so that a `resize` listener finds it in its new size.
      this.#fill()
      this.emit('resize')
    }
    if (before.x !== bounds.x || before.y !== bounds.y) this.emit('move')
  }

  #fill(): void {
    const { width, height } = this.top.bounds
    this.contentView.setBounds({ x: 0, y: 0, width, height })
  }

  #limit(): void {
    this.top.setLimits({ minimum: this.#minimum, maximum: this.#maximum, fixed: !this.#resizable })
  }

  /**
   * One coordinate alone is not used: with only `x` given, the window is centred both ways.
   */
  #firstBounds({ x, y, width = 800, height = 600 }: BaseWindowConstructorOptions): Rectangle {
    if (x !== undefined && y !== undefined) return { x, y, width, height }
    return centred({ x: 0, y: 0, width, height })
  }
}

// One listener for all windows, which therefore needs no removal when a window goes.
nativeTheme.on('updated', () => {
  for (const window of openWindows) window.top.frameChanged()
})

/**
 * Uses only the size it is given and the first screen. On 1920 by 1080, a window of 800 by 600
 * lands at 560, 240. One wider than the screen gets a negative x and hangs over equally on both
 * sides.
 */
function centred({ width, height }: Rectangle): Rectangle {
  const { pixel_width, pixel_height } = platform().desktop.display.screen[0]!
  const middle: Point = { x: (pixel_width - width) >> 1, y: (pixel_height - height) >> 1 }
  return { ...middle, width, height }
}
