import type { Rectangle } from 'electron'
import type { Desktop } from './Desktop'

export interface HeldPage {
  window: number
  /** The height of what the browser draws above the page, which is cut off. */
  inset: number
  /** Never told that nobody sees it. */
  isAlwaysSeen: boolean
}

interface Slot extends HeldPage {
  /** Shows the page's part of the browser's window. */
  slot: number
  onFocus: (isHere: boolean) => void
  isSeen: boolean
  /** The page has asked for the whole screen: the browser draws nothing above it then. */
  isFull: boolean
}

/** The windows of pages inside one of ours: where they stand, and which of them has the focus. */
export class PageSlots {
  /** Until a page is drawn there is what lies below, in place of the browser's own ground. */
  showsThrough = false
  private readonly pages = new Map<number, Slot>()
  private focused: number | undefined
  /** The one that took the focus when the window manager last offered it. */
  private taker: number | undefined
  private takenAt = 0
  /** Whether the window around them has the focus. */
  private hasFocus = false

  constructor(
    private readonly desktop: Desktop,
    private readonly parent: number,
  ) {}

  /** Takes the window of a page in, and tells when the page gets and loses the focus. */
  hold(page: HeldPage, onFocus: (isHere: boolean) => void): void {
    const { X, mask } = this.desktop
    const slot = X.AllocID()
    X.CreateWindow(slot, this.parent, 0, 0, 1, 1, 0, 0, 0, 0, {})
    this.pages.set(page.window, { ...page, slot, isSeen: false, isFull: false, onFocus })
    if (this.showsThrough) X.ChangeWindowAttributes(page.window, { backgroundPixmap: 0 })
    X.ReparentWindow(page.window, slot, 0, -page.inset)
    X.MapWindow(page.window)
    this.desktop.select(page.window, mask.FocusChange!)
    this.desktop.listen(page.window, ({ name, detail, mode }) => {
      const isGrab = mode === 1 || mode === 2
      if (!isGrab && detail <= 4 && (name === 'FocusIn' || name === 'FocusOut')) onFocus(name === 'FocusIn')
    })
    this.desktop.listen(slot, ({ name, time }) => {
      if (name !== 'ButtonPress') return
      this.focus(page.window)
      const replayPointer = 2
      X.AllowEvents(replayPointer, time)
    })
    this.focused ??= page.window
    if (this.pages.size > 1) this.focusByClick()
  }

  /** Gives the window of a page back to where nobody sees it. */
  release(window: number, holder: number): void {
    const page = this.pages.get(window)
    if (!page) return
    this.pages.delete(window)
    if (this.focused === window) this.focused = this.pages.keys().next().value
    this.desktop.forget(window)
    this.desktop.forget(page.slot)
    this.desktop.X.ReparentWindow(window, holder, 0, 0)
    this.desktop.X.DestroyWindow(page.slot)
  }

  /** The window around them goes, and all of theirs with it. */
  forget(): void {
    for (const { window, slot } of this.pages.values()) {
      this.desktop.forget(window)
      this.desktop.forget(slot)
    }
  }

  place(window: number, { x, y, width, height }: Rectangle, isSeen: boolean): void {
    const page = this.pages.get(window)
    if (!page) return
    const { X } = this.desktop
    const size = { width: Math.max(1, width), height: Math.max(1, height) }
    X.ConfigureWindow(page.slot, { x, y, ...size })
    const inset = page.isFull ? 0 : page.inset
    X.ConfigureWindow(window, { x: 0, y: -inset, width: size.width, height: size.height + inset })
    if (isSeen === page.isSeen) return
    page.isSeen = isSeen
    if (isSeen) X.MapWindow(page.slot)
    else X.UnmapWindow(page.slot)
    // Only what is there can have the focus.
    if (isSeen && window === this.focused) this.passOn()
  }

  fill(window: number, isFull: boolean): void {
    const page = this.pages.get(window)
    if (page) page.isFull = isFull
  }

  /** The lowest first. */
  stack(windows: number[]): void {
    for (const window of windows) {
      this.desktop.X.ConfigureWindow(this.pages.get(window)!.slot, { stackMode: 0 })
    }
  }

  focus(window: number): void {
    this.focused = window
    const now = 0
    if (this.hasFocus) this.desktop.focus(window, now)
  }

  /** The focus has come to the window around the pages, or has left it. */
  focusMoved(hasFocus: boolean): void {
    this.hasFocus = hasFocus
    // Since the offer, another page may have been pressed.
    if (this.taker !== this.focused) this.passOn()
    // Who is told so may ask at once which page has it.
    const page = this.focused === undefined ? undefined : this.pages.get(this.focused)
    if (page?.isSeen) page.onFocus(hasFocus)
  }

  /**
   * The focus of the window itself belongs to one of its pages, once there is one. It goes there as of the
   * time it came to the window, so that it isn't taken back from another window that has it by now.
   */
  passOn(): void {
    const isOvertaken = this.desktop.lastOffered !== undefined && this.desktop.lastOffered !== this.parent
    if (this.hasFocus && !isOvertaken && this.focused !== undefined) {
      this.desktop.focus(this.focused, this.takenAt)
    }
  }

  /** The window manager offers the focus, at this time. */
  takeFocus(time: number): void {
    this.taker = this.focused
    this.takenAt = time
    this.desktop.lastOffered = this.parent
    this.desktop.focus(this.focused ?? this.parent, time)
  }

  /** A page whose window is marked as hidden knows that nobody sees it. */
  tellHidden(isHidden: boolean): void {
    const states = isHidden ? [this.desktop.atoms._NET_WM_STATE_HIDDEN] : []
    for (const { window, isAlwaysSeen } of this.pages.values()) {
      if (!isAlwaysSeen) this.desktop.setNumbers(window, '_NET_WM_STATE', 'ATOM', states)
    }
  }

  /** A press on a page first gives it the focus, as no window manager knows of the pages. */
  private focusByClick(): void {
    const { X, mask } = this.desktop
    const [anyButton, anyModifier] = [0, 0x8000]
    for (const { slot } of this.pages.values()) {
      X.GrabButton(slot, 0, mask.ButtonPress!, 0, 1, 0, 0, anyButton, anyModifier)
    }
  }
}
