import type { Rectangle, WebContentsViewConstructorOptions } from 'electron'
import { ApiEmitter } from './ApiEmitter'
import type { OpenedPage } from './browser/PageOpener'
import { colourOf } from './colour'
import { ScreenTaker } from './desktop/ScreenTaker'
import type { TopWindow } from './desktop/TopWindow'
import { warnOfMissing } from './missing'
import { platform } from './platform'
import { WebContents } from './webContents'

/** A rectangle in a window; those inside it lie over it in the order they were added. */
export class View extends ApiEmitter {
  readonly children: View[] = []
  protected top: TopWindow | undefined
  protected bounds: Rectangle = { x: 0, y: 0, width: 0, height: 0 }
  protected visible = true
  private parent: View | undefined

  constructor() {
    super('View')
  }

  addChildView(view: View, index = this.children.length): void {
    view.parent?.removeChildView(view)
    view.parent = this
    this.children.splice(index, 0, view)
    this.attach(this.top)
  }

  removeChildView(view: View): void {
    const index = this.children.indexOf(view)
    if (index < 0) return
    this.children.splice(index, 1)
    view.parent = undefined
    view.attach(undefined)
  }

  setBounds(bounds: Rectangle): void {
    this.bounds = { ...bounds }
    this.arrange()
    this.emit('bounds-changed')
  }

  getBounds(): Rectangle {
    return { ...this.bounds }
  }

  setVisible(visible: boolean): void {
    this.visible = visible
    this.arrange()
  }

  getVisible(): boolean {
    return this.visible
  }

  /** The view that fills a window gives it its ground, also where the window itself is see-through. */
  setBackgroundColor(colour: string): void {
    const filled = this.parent ? undefined : this.top
    filled?.setBackground(colourOf(colour))
    filled?.setShape(undefined)
    if (!filled) warnOfMissing('colour of a view without a page')
  }

  setBorderRadius(radius: number): void {
    if (radius > 0) warnOfMissing('rounded view')
  }

  /** @internal Puts this view and those in it into a window, in their order, or takes them out. */
  attach(top: TopWindow | undefined): void {
    this.top = top
    for (const child of this.children) child.attach(top)
    this.arrange()
  }

  protected arrange(): void {
    for (const child of this.children) child.arrange()
  }

  /** Where the view stands in its window. */
  protected get place(): Rectangle {
    const outer = this.parent?.place ?? { x: 0, y: 0 }
    return { ...this.bounds, x: this.bounds.x + outer.x, y: this.bounds.y + outer.y }
  }

  protected get isSeen(): boolean {
    return this.visible && (this.parent?.isSeen ?? true)
  }

  protected get root(): View {
    return this.parent?.root ?? this
  }

  /** @internal The windows of the pages in this view, the lowest first. */
  get windows(): number[] {
    return this.children.flatMap((child) => child.windows)
  }
}

/** A page as a part of a window. */
export class WebContentsView extends View {
  readonly webContents: WebContents
  private held: { top: TopWindow; window: number; screen: ScreenTaker } | undefined

  constructor(options: WebContentsViewConstructorOptions = {}) {
    super()
    this.webContents =
      (options.webContents as unknown as WebContents | undefined) ?? new WebContents(options.webPreferences)
  }

  override setBackgroundColor(colour: string): void {
    this.webContents.drawing.setBackground(colour)
  }

  protected override arrange(): void {
    void this.webContents.page.then((page) => this.put(page))
    super.arrange()
  }

  override get windows(): number[] {
    return [...(this.held ? [this.held.window] : []), ...super.windows]
  }

  private put(page: OpenedPage): void {
    const { top, webContents } = this
    if (this.held?.top !== top) this.move(page)
    if (!top) return
    top.pages.place(page.window, this.place, this.isSeen)
    if (!webContents.isDestroyed()) webContents.drawing.resize(this.bounds)
  }

  /** Out of the window that holds the page, and into the one that this view is in now. */
  private move(page: OpenedPage): void {
    const { held, top, webContents } = this
    held?.screen.stop()
    held?.top.pages.release(page.window, platform().windows.holder)
    this.held = undefined
    if (!top || webContents.isDestroyed()) return
    const screen = new ScreenTaker(top, () => webContents.isDestroyed() || webContents.leaveFullScreen())
    this.held = { top, window: page.window, screen }
    webContents.onFocusAsked = () => top.pages.focus(page.window)
    webContents.onDrag = (phase, x, y) => top.emit('drag', phase, x, y)
    webContents.onFullScreen = (isFull) => {
      top.pages.fill(page.window, isFull)
      screen.ask(isFull)
      this.arrange()
    }
    top.pages.hold({ ...page, isAlwaysSeen: !webContents.backgroundThrottling }, (isHere) => {
      if (!webContents.isDestroyed()) webContents.focusMoved(isHere)
    })
    top.stackPages(this.root.windows)
  }
}
