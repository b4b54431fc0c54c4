// The part of the X11 client that the host uses.
declare module 'x11' {
  // On success `error` is null. The host wraps such callbacks with `answer`, which makes a promise
  // of them.
  type Reply<T> = (error: Error | null, result: T) => void

  // One shape serves for every kind of event, so read `name` first: a field that this kind doesn't
  // carry is undefined, even where the type calls it a number.
  interface XEvent {
    name: string
    /**
     * The protocol sends only the low 16 bits of the last request's number, so this wraps after
     * 65535.
     */
    seq: number
    /** The window the event is about. */
    wid: number
    /** Of a SelectionRequest, which names no other window of ours. */
    owner?: number
    requestor: number
    selection: number
    target: number
    property: number
    /**
     * Holds the modifier keys too. Control+Alt with Num Lock on gives 4 + 8 + 16 = 28, which the
     * key grabber masks with 0b11001101 to get 12 again.
     */
    buttons: number
    /** The window that a ConfigureNotify is about. */
    wid1?: number
    /** The window the event was selected on, where that is another one. */
    event?: number
    parent?: number
    overrideRedirect?: boolean
    x: number
    y: number
    width: number
    height: number
    atom: number
    state: number
    detail: number
    mode: number
    keycode: number
    rootx: number
    rooty: number
    /**
     * The server's own clock in milliseconds. It has 32 bits and so wraps after about 49.7 days.
     */
    time: number
    message_type: number
    data: number[]
    count: number
    rawData?: Buffer
  }

  interface WindowValues {
    backgroundPixmap?: number
    backgroundPixel?: number
    bitGravity?: number
    winGravity?: number
    /**
     * Replaces the whole mask this client had on the window, so a change must repeat the events
     * that are still wanted.
     */
    eventMask?: number
    /**
     * Keeps the window manager from placing or framing the window. It has to be set before the
     * window is mapped to have that effect.
     */
    overrideRedirect?: boolean
    cursor?: number
  }

  // What is left out stays as it is. The position counts from the parent's corner, and a width or
  // height of 0 is an error.
  interface Geometry {
    x?: number
    y?: number
    width?: number
    height?: number
    /**
     * Allowed only together with `stackMode`; alone the server refuses the request.
     */
    sibling?: number
    stackMode?: number
  }

  interface ResExtension {
    ClientIdMask: { LocalClientPID: number }
    /**
     * A `client` of 0 asks about all clients. One whose process the server doesn't know is left
     * out of the answer.
     */
    QueryClientIds(
      specs: { client: number; mask: number }[],
      reply: Reply<{ client: number; mask: number; value: number[] }[]>,
    ): void
  }

  interface ShapeExtension {
    Op: { Set: number }
    Kind: { Bounding: number; Input: number }
    /**
     * With `Op.Set` the rectangles replace the region, so an empty list for `Kind.Input` lets
     * clicks through to what lies below.
     */
    Rectangles(op: number, kind: number, window: number, x: number, y: number, rectangles: number[][]): void
    /**
     * A `bitmap` of 0 with `Op.Set` takes the shape away, and the window is a full rectangle
     * again.
     */
    Mask(op: number, kind: number, window: number, x: number, y: number, bitmap: number): void
  }

  interface XTestExtension {
    KeyPress: number
    KeyRelease: number
    ButtonPress: number
    ButtonRelease: number
    MotionNotify: number
    /**
     * `detail` is a keycode or a button number. For motion it is 0 for an absolute place and 1 for
     * a relative one. `time` is a delay in milliseconds, not a moment.
     */
    FakeInput(type: number, detail: number, time: number, window: number, x: number, y: number): void
  }

  interface CompositeExtension {
    Redirect: { Automatic: number }
    RedirectWindow(window: number, update: number): void
    /**
     * The window must be redirected and viewable. The pixmap keeps the size of that moment, so
     * after a resize a new one has to be named and the old one freed.
     */
    NameWindowPixmap(window: number, pixmap: number): void
  }

  interface XineramaExtension {
    /** The displays, the primary one first. */
    QueryScreens(reply: Reply<{ x: number; y: number; width: number; height: number }[]>): void
  }

  interface XInputExtension {
    AllMasterDevices: number
    XISelectEvents(window: number, selection: { deviceId: number; mask: string[] }): void
  }

  interface XClient {
    atoms: Record<string, number>
    /**
     * Has to rise by exactly one for each request, as replies are matched by it. Code that writes
     * its own requests to `pack_stream`, as the one for monitors does, must count them here.
     */
    seq_num: number
    pack_stream: { put(request: Buffer): void; submit(expectsReply: boolean): void }
    on(name: 'event', listener: (event: XEvent) => void): void
    /**
     * Without a listener an error that no callback takes is thrown, as with every Node emitter.
     * `seq` tells which request failed.
     */
    on(name: 'error', listener: (error: Error & { seq?: number }) => void): void
    on(name: 'end', listener: () => void): void
    off(name: 'event', listener: (event: XEvent) => void): void
    /**
     * Takes a number on this side without asking the server. Nothing exists under it until a
     * request such as `CreateWindow` or `CreatePixmap` uses it.
     */
    AllocID(): number
    ReleaseID(id: number): void
    terminate(): void
    close(done?: () => void): void
    require(name: 'res', reply: Reply<ResExtension>): void
    require(name: 'shape', reply: Reply<ShapeExtension>): void
    require(name: 'xtest', reply: Reply<XTestExtension>): void
    require(name: 'composite', reply: Reply<CompositeExtension>): void
    require(name: 'xinput', reply: Reply<XInputExtension>): void
    require(name: 'xinerama', reply: Reply<XineramaExtension>): void
    /**
     * The window stays unseen until `MapWindow`. Zero for `depth`, `kind` and `visual` copies the
     * parent's.
     */
    CreateWindow(
      id: number,
      parent: number,
      x: number,
      y: number,
      width: number,
      height: number,
      border: number,
      depth: number,
      kind: number,
      visual: number,
      values: WindowValues,
    ): void
    ChangeWindowAttributes(window: number, values: WindowValues): void
    /**
     * `mapState` is 0 when unmapped, 1 when mapped under an unmapped ancestor, and 2 when
     * viewable.
     */
    GetWindowAttributes(window: number, reply: Reply<{ mapState: number; overrideRedirect: number }>): void
    DestroyWindow(window: number): void
    ReparentWindow(window: number, parent: number, x: number, y: number): void
    MapWindow(window: number): void
    UnmapWindow(window: number): void
    ConfigureWindow(window: number, geometry: Geometry): void
    /**
     * The position is relative to the parent. A borderless window at 5,25 in a frame at 100,100
     * reads 5,25 here; `TranslateCoordinates` from it to the root gives 105,125.
     */
    GetGeometry(
      drawable: number,
      reply: Reply<{ xPos: number; yPos: number; width: number; height: number; depth: number }>,
    ): void
    /**
     * The children come in stacking order, the lowest first.
     */
    QueryTree(window: number, reply: Reply<{ root: number; parent: number; children: number[] }>): void
    QueryPointer(
      window: number,
      reply: Reply<{ rootX: number; rootY: number; keyMask: number; child: number }>,
    ): void
    TranslateCoordinates(
      from: number,
      to: number,
      x: number,
      y: number,
      reply: Reply<{ destX: number; destY: number; child: number }>,
    ): void
    /**
     * With `existing` true, a name that nobody has interned gives 0 instead of a new atom.
     */
    InternAtom(existing: boolean, name: string, reply: Reply<number>): void
    GetAtomName(atom: number, reply: Reply<string>): void
    ChangeProperty(
      mode: number,
      window: number,
      name: number,
      type: number,
      format: 8 | 16 | 32,
      data: string | Buffer | number | number[],
    ): void
    DeleteProperty(window: number, name: number): void
    /**
     * `offset` and `length` count units of four bytes, so a length of 256 reads at most 1024
     * bytes. A property that isn't set gives type 0 and no data, not an error.
     */
    GetProperty(
      remove: number,
      window: number,
      name: number,
      type: number,
      offset: number,
      length: number,
      reply: Reply<{ type: number; data: Buffer }>,
    ): void
    SendEvent(to: number, propagate: number, mask: number, event: object): void
    SendClientMessage(
      to: number,
      window: number,
      type: number,
      format: 8 | 16 | 32,
      data: number[],
      mask?: number,
    ): void
    SetSelectionOwner(owner: number, selection: number): void
    /**
     * The answer comes later as a SelectionNotify event, whose `property` is 0 when the owner
     * refused.
     */
    ConvertSelection(requestor: number, selection: number, target: number, property: number): void
    SetInputFocus(window: number, revertTo: number): void
    /**
     * Also serves as a round trip: requests are handled in order, so its reply shows that the
     * earlier ones of this connection are done.
     */
    GetInputFocus(reply: Reply<{ focus: number }>): void
    GrabButton(
      window: number,
      owner: number,
      events: number,
      pointer: number,
      keyboard: number,
      confineTo: number,
      cursor: number,
      button: number,
      modifiers: number,
    ): void
    /** Answers 0 when nobody else holds the pointer. */
    GrabPointer(
      window: number,
      owner: number,
      events: number,
      pointer: number,
      keyboard: number,
      confineTo: number,
      cursor: number,
      time: number,
      reply: Reply<number>,
    ): void
    AllowEvents(mode: number, time: number): void
    /**
     * The modifiers must match exactly, so locks count. To hold Control+Alt (12) whatever the
     * locks, 12, 14, 28 and 30 are all grabbed.
     */
    GrabKey(
      window: number,
      owner: number,
      modifiers: number,
      key: number,
      pointer: number,
      keyboard: number,
    ): void
    /**
     * The key comes before the modifiers here, unlike in `GrabKey`. Both are plain numbers, so the
     * compiler doesn't notice a swap.
     */
    UngrabKey(window: number, key: number, modifiers: number): void
    UngrabPointer(time: number): void
    /**
     * The rows start at `first`: with 8 there, keycode 56 is row 48. Callers put empty rows in
     * front to index by keycode.
     */
    GetKeyboardMapping(first: number, count: number, reply: Reply<number[][]>): void
    GetImage(
      format: number,
      drawable: number,
      x: number,
      y: number,
      width: number,
      height: number,
      planes: number,
      reply: Reply<{ data: Buffer; depth: number }>,
    ): void
    /**
     * The size comes before the position, the other way round than in `GetImage`.
     */
    PutImage(
      format: number,
      drawable: number,
      gc: number,
      width: number,
      height: number,
      x: number,
      y: number,
      leftPad: number,
      depth: number,
      data: Buffer,
    ): void
    CreatePixmap(id: number, drawable: number, depth: number, width: number, height: number): void
    FreePixmap(id: number): void
    CreateGC(id: number, drawable: number, values: object): void
    ChangeGC(id: number, values: object): void
    /**
     * One flat list of x, y, width and height in turn, whereas the shape extension takes a list
     * for each rectangle.
     */
    PolyFillRectangle(drawable: number, gc: number, rectangles: number[]): void
    PolyRectangle(drawable: number, gc: number, rectangles: number[]): void
    PolySegment(drawable: number, gc: number, segments: number[]): void
    OpenFont(id: number, name: string): void
    CreateGlyphCursor(
      id: number,
      source: number,
      mask: number,
      glyph: number,
      maskGlyph: number,
      fore: object,
      back: object,
    ): void
  }

  interface XScreen {
    root: number
    pixel_width: number
    pixel_height: number
  }

  interface XDisplay {
    client: XClient
    screen: XScreen[]
    min_keycode: number
    max_keycode: number
  }

  const x11: {
    createClient(options: { display?: string }, reply: Reply<XDisplay>): XClient
    eventMask: Record<string, number>
    keySyms: Record<string, { code: number }>
  }
  export default x11
  export type {
    CompositeExtension,
    ResExtension,
    ShapeExtension,
    XClient,
    XDisplay,
    XEvent,
    XInputExtension,
    XineramaExtension,
    XTestExtension,
  }
}
