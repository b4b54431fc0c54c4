import x11, { type ShapeExtension, type XClient, type XDisplay, type XEvent } from 'x11'

const atomNames = [
  'UTF8_STRING',
  'WM_CHANGE_STATE',
  'WM_DELETE_WINDOW',
  'WM_PROTOCOLS',
  'WM_TAKE_FOCUS',
  '_MOTIF_WM_HINTS',
  '_NET_ACTIVE_WINDOW',
  '_NET_CLIENT_LIST_STACKING',
  '_NET_WM_MOVERESIZE',
  '_NET_WM_NAME',
  '_NET_WM_PID',
  '_NET_WM_STATE',
  '_NET_WM_STATE_ABOVE',
  '_NET_WM_STATE_FULLSCREEN',
  '_NET_WM_STATE_HIDDEN',
  '_NET_WM_STATE_MAXIMIZED_HORZ',
  '_NET_WM_STATE_MAXIMIZED_VERT',
  '_NET_WM_STATE_STICKY',
  '_NET_WM_USER_TIME',
  '_NET_WM_WINDOW_OPACITY',
  '_NET_WM_WINDOW_TYPE',
  '_NET_WM_WINDOW_TYPE_DOCK',
  '_NET_WM_WINDOW_TYPE_NORMAL',
  '_NET_WM_WINDOW_TYPE_NOTIFICATION',
  '_NET_WM_WINDOW_TYPE_SPLASH',
  '_NET_WM_WINDOW_TYPE_TOOLBAR',
  '_NET_WORKAREA',
] as const

export type AtomName = (typeof atomNames)[number]

type Handler = (event: XEvent) => void

/** The X server that the windows stand on. */
export class Desktop {
  readonly X: XClient
  readonly root: number
  readonly mask = x11.eventMask as Record<string, number>
  /** The window of ours that the window manager has last offered the focus, until it loses it. */
  lastOffered: number | undefined
  private readonly selected = new Map<number, number>()
  private readonly handlers = new Map<number, Handler[]>()

  static connect(address: string | undefined): Promise<Desktop> {
    return new Promise((resolve, reject) => {
      x11.createClient({ display: address }, (error, display) => {
        if (error) return reject(new Error(`No X11 display at "${address ?? ''}": ${error.message}`))
        // The library keeps one list of atoms for all its clients, but every display numbers them anew.
        display.client.atoms = { ...display.client.atoms }
        const shape = answer<ShapeExtension>((reply) => display.client.require('shape', reply))
        Promise.all([internAtoms(display.client), shape]).then(
          ([atoms, shape]) => resolve(new Desktop(display, atoms, shape)),
          reject,
        )
      })
    })
  }

  private constructor(
    readonly display: XDisplay,
    readonly atoms: Record<AtomName, number>,
    readonly shape: ShapeExtension,
  ) {
    this.X = display.client
    this.root = display.screen[0]!.root
    this.X.on('event', (event) => {
      const window = event.event ?? event.parent ?? event.wid ?? event.owner
      for (const handler of this.handlers.get(window) ?? []) handler(event)
    })
    // A window may go while a request about it is under way; such a request means nothing any more.
    this.X.on('error', (error) => {
      if (process.env.TALLYFIN_HOST_LOG) console.error('[host] X11:', error.message)
    })
  }

  /** Selects events of a window that is not ours, beside those selected before. */
  select(window: number, events: number): void {
    const all = (this.selected.get(window) ?? 0) | events
    this.selected.set(window, all)
    this.X.ChangeWindowAttributes(window, { eventMask: all })
  }

  /** Hears the events that were selected on a window, until the answered function is called. */
  listen(window: number, handler: Handler): () => void {
    this.handlers.set(window, [...(this.handlers.get(window) ?? []), handler])
    return () => {
      const others = (this.handlers.get(window) ?? []).filter((other) => other !== handler)
      this.handlers.set(window, others)
    }
  }

  forget(window: number): void {
    this.handlers.delete(window)
  }

  setNumbers(window: number, name: AtomName, type: 'ATOM' | 'CARDINAL' | AtomName, values: number[]): void {
    const typeAtom = (this.atoms as Record<string, number>)[type] ?? this.X.atoms[type]!
    this.X.ChangeProperty(0, window, this.atoms[name], typeAtom, 32, values)
  }

  async numbersOf(window: number, name: AtomName): Promise<number[]> {
    const { data } = await answer<{ data: Buffer }>((reply) =>
      this.X.GetProperty(0, window, this.atoms[name], 0, 0, 1024, reply),
    )
    return Array.from({ length: data.length >> 2 }, (_, index) => data.readUInt32LE(index * 4))
  }

  /**
   * Gives a window the focus. `time` is that of the event that asks for it: the server then drops what a
   * later event has overtaken, where two windows would otherwise take the focus from each other for ever.
   */
  focus(window: number, time: number): void {
    const { X } = this
    const request = Buffer.alloc(12)
    const [setInputFocus, revertToParent] = [42, 2]
    request.writeUInt8(setInputFocus, 0)
    request.writeUInt8(revertToParent, 1)
    request.writeUInt16LE(request.length / 4, 2)
    request.writeUInt32LE(window, 4)
    request.writeUInt32LE(time, 8)
    // The library's own call has no place for the time.
    X.seq_num += 1
    X.pack_stream.put(request)
    X.pack_stream.submit(false)
  }

  /** Asks the window manager to give a window the focus. */
  activate(window: number): void {
    const asPerson = 2
    this.askManager(window, '_NET_ACTIVE_WINDOW', [asPerson, 0, 0])
  }

  /** Asks the window manager for something about a window. */
  askManager(window: number, message: AtomName, data: number[]): void {
    this.X.SendClientMessage(this.root, window, this.atoms[message], 32, data)
  }
}

/** The answer to a request that takes a callback. */
export function answer<T>(request: (reply: (error: Error | null, result: T) => void) => void): Promise<T> {
  return new Promise((resolve, reject) => {
    request((error, result) => (error ? reject(error) : resolve(result)))
  })
}

async function internAtoms(X: XClient): Promise<Record<AtomName, number>> {
  const atoms = await Promise.all(
    atomNames.map((name) => answer<number>((reply) => X.InternAtom(false, name, reply))),
  )
  return Object.fromEntries(atomNames.map((name, index) => [name, atoms[index]])) as Record<AtomName, number>
}
