import type { ResExtension, XEvent } from 'x11'
import { answer, type Desktop } from './Desktop'

/**
 * Takes each window that the browser opens before anyone sees it, and holds it in a window of ours
 * that is never shown. There its page loads, draws and plays sound as on the screen.
 */
export class WindowCatcher {
  /** The browser's process. */
  ofProcess = 0
  /** Never shown itself. */
  readonly holder: number
  private readonly ofBrowser = new Map<number, Promise<boolean>>()
  private awaited: ((window: number) => void) | undefined
  /** Those that were awaited: a page's window comes back to the holder whenever nothing shows the page. */
  private readonly found = new Set<number>()
  /** The window manager's frames, each with what is in it and the window of ours that had the focus before. */
  private readonly frames = new Map<number, { window: number; focused: number | undefined }>()

  /** From the answer on no window is missed: the server may hear later requests of another client first. */
  static async start(desktop: Desktop): Promise<WindowCatcher> {
    const res = await answer<ResExtension>((reply) => desktop.X.require('res', reply))
    const catcher = new WindowCatcher(desktop, res)
    await answer((reply) => desktop.X.GetGeometry(catcher.holder, reply))
    return catcher
  }

  private constructor(
    private readonly desktop: Desktop,
    private readonly res: ResExtension,
  ) {
    const { X, root, mask } = desktop
    this.holder = X.AllocID()
    X.CreateWindow(this.holder, root, 0, 0, 1, 1, 0, 0, 0, 0, {
      overrideRedirect: true,
      eventMask: mask.SubstructureNotify,
    })
    desktop.listen(this.holder, (event) => {
      if (event.name === 'ReparentNotify' && this.noteFrame(event)) void this.take(event.wid)
      // Of the windows the browser makes only its real ones are ever mapped.
      if (event.name === 'MapNotify') this.mapped(event.wid)
    })
    desktop.select(root, mask.SubstructureNotify!)
    desktop.listen(root, (event) => {
      if (event.name === 'CreateNotify' && !event.overrideRedirect) void this.take(event.wid)
      if (event.name === 'ReparentNotify') this.noteFrame(event)
      if (event.name === 'DestroyNotify') void this.frameGone(event.wid)
    })
  }

  /** The next window that the browser shows. Call it before the browser is asked to open one. */
  next(): Promise<number> {
    return new Promise((resolve) => {
      this.awaited = (window) => {
        this.awaited = undefined
        resolve(window)
      }
    })
  }

  /** A window of the browser believes that it has the focus until it has once lost it. */
  takeFocusFrom(window: number): void {
    const { X, mask } = this.desktop
    for (const type of [9, 10]) {
      const event = Buffer.alloc(32)
      event[0] = type
      const nonlinear = 3
      event[1] = nonlinear
      event.writeUInt32LE(window, 4)
      X.SendEvent(window, 0, mask.FocusChange!, event)
    }
  }

  private async take(window: number): Promise<boolean> {
    const isOurs = await this.isOfBrowser(window)
    if (isOurs) this.desktop.X.ReparentWindow(window, this.holder, 0, 0)
    return isOurs
  }

  /**
   * On a busy machine the window manager may be quicker, and put a new window into a frame and give it the focus.
   * It lets go of the window once that has been taken.
   */
  private noteFrame({ wid: window, parent = 0 }: XEvent): boolean {
    const isFrame = parent !== this.desktop.root && clientOf(parent) !== clientOf(this.holder)
    if (isFrame) this.frames.set(parent, { window, focused: this.desktop.lastOffered })
    return isFrame
  }

  /** Until now the window manager may have put the window back on the screen, where it isn't seen. */
  private async frameGone(frame: number): Promise<void> {
    const { window, focused } = this.frames.get(frame) ?? {}
    this.frames.delete(frame)
    if (window === undefined || !(await this.take(window))) return
    this.desktop.X.MapWindow(window)
    if (focused !== undefined) this.desktop.activate(focused)
  }

  private mapped(window: number): void {
    const hasFrame = [...this.frames.values()].some((frame) => frame.window === window)
    if (hasFrame || this.found.has(window) || !this.awaited) return
    this.found.add(window)
    this.awaited(window)
  }

  /** Each client is asked about once. */
  private isOfBrowser(window: number): Promise<boolean> {
    const client = clientOf(window)
    let known = this.ofBrowser.get(client)
    if (!known) {
      const mask = this.res.ClientIdMask.LocalClientPID
      known = answer<{ value: number[] }[]>((reply) =>
        this.res.QueryClientIds([{ client: window, mask }], reply),
      ).then(
        (ids) => ids.some(({ value }) => value.includes(this.ofProcess)),
        () => false,
      )
      this.ofBrowser.set(client, known)
      known.then((found) => found || this.ofBrowser.delete(client))
    }
    return known
  }
}

/** The ids of one client's windows share their upper bits. */
function clientOf(window: number): number {
  return window >>> 21
}
