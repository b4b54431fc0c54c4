import type { ResExtension } from 'x11'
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

  static async start(desktop: Desktop): Promise<WindowCatcher> {
    const res = await answer<ResExtension>((reply) => desktop.X.require('res', reply))
    return new WindowCatcher(desktop, res)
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
      // Of the windows the browser makes only its real ones are ever mapped.
      if (event.name === 'MapNotify') this.awaited?.(event.wid)
    })
    desktop.select(root, mask.SubstructureNotify!)
    desktop.listen(root, async (event) => {
      if (event.name !== 'CreateNotify' || event.overrideRedirect) return
      if (await this.isOfBrowser(event.wid)) X.ReparentWindow(event.wid, this.holder, 0, 0)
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

  /** The ids of one client's windows share their upper bits, so each client is asked about once. */
  private isOfBrowser(window: number): Promise<boolean> {
    const client = window >>> 21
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
