import type { Rectangle } from 'electron'
import type { Desktop } from './Desktop'

export interface HeldPage {
  window: number
  /** The height of what the browser draws above the page, which is cut off. */
  inset: number
}

interface Slot extends HeldPage {
  /** Shows the page's part of the browser's window. */
  slot: number
  isSeen: boolean
}

/** The windows of pages inside one of ours: where they stand, and which of them has the focus. */
export class PageSlots {
  private readonly pages = new Map<number, Slot>()
  private focused: number | undefined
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
    this.pages.set(page.window, { ...page, slot, isSeen: false })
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

  place(window: number, { x, y, width, height }: Rectangle, isSeen: boolean): void {
    const page = this.pages.get(window)
    if (!page) return
    const { X } = this.desktop
    const size = { width: Math.max(1, width), height: Math.max(1, height) }
    X.ConfigureWindow(page.slot, { x, y, ...size })
    X.ConfigureWindow(window, { width: size.width, height: size.height + page.inset })
    if (isSeen === page.isSeen) return
    page.isSeen = isSeen
    if (isSeen) X.MapWindow(page.slot)
    else X.UnmapWindow(page.slot)
    // Only what is there can have the focus.
    if (isSeen && window === this.focused) this.passFocus(this.hasFocus)
  }

  /** The lowest first. */
  stack(windows: number[]): void {
    for (const window of windows) {
      this.desktop.X.ConfigureWindow(this.pages.get(window)!.slot, { stackMode: 0 })
    }
  }

  focus(window: number): void {
    this.focused = window
    this.passFocus(this.hasFocus)
  }

  /** The focus of the window around the pages belongs to one of them. */
  passFocus(hasFocus: boolean): void {
    this.hasFocus = hasFocus
    if (hasFocus) this.desktop.X.SetInputFocus(this.focused ?? this.parent, 2)
  }

  /** A page whose window is marked as hidden knows that nobody sees it. */
  tellHidden(isHidden: boolean): void {
    const states = isHidden ? [this.desktop.atoms._NET_WM_STATE_HIDDEN] : []
    for (const window of this.pages.keys()) this.desktop.setNumbers(window, '_NET_WM_STATE', 'ATOM', states)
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
