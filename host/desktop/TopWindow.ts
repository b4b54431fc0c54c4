import { EventEmitter } from 'node:events'
import type { Rectangle } from 'electron'
import type { XEvent } from 'x11'
import type { DragPhase } from '../pageMessages'
import { type CaptionAction, CaptionButtons, type CaptionColours } from './CaptionButtons'
import { type AtomName, answer, type Desktop } from './Desktop'
import { PageSlots } from './PageSlots'
import { ResizeEdges } from './ResizeEdges'

export type WindowState = 'above' | 'fullscreen' | 'hidden' | 'maximized' | 'sticky'

const stateAtoms: Record<WindowState, AtomName[]> = {
  above: ['_NET_WM_STATE_ABOVE'],
  fullscreen: ['_NET_WM_STATE_FULLSCREEN'],
  hidden: ['_NET_WM_STATE_HIDDEN'],
  maximized: ['_NET_WM_STATE_MAXIMIZED_HORZ', '_NET_WM_STATE_MAXIMIZED_VERT'],
  sticky: ['_NET_WM_STATE_STICKY'],
}

/** As keyboards number it for the X server. */
const escapeKey = 9

export interface TopWindowOptions {
  bounds: Rectangle
  /** Placed by the app; otherwise the window manager may choose the place, until the app does. */
  placed: boolean
  frame: boolean
  /** A window that never takes the focus is left alone by the window manager and lies over the others. */
  managed: boolean
  background: number
  kind: AtomName
  appName: string
  parent: TopWindow | undefined
}

interface Events {
  configured: []
  states: []
  focus: []
  blur: []
  closeAsked: []
  caption: [CaptionAction]
  drag: [phase: DragPhase, x: number, y: number]
}

/** A window of ours on the desktop, into which the windows of pages are put. */
export class TopWindow extends EventEmitter<Events> {
  readonly id: number
  bounds: Rectangle
  mapped = false
  focused = false
  readonly states = new Set<WindowState>()
  readonly pages: PageSlots
  private readonly children = new Set<TopWindow>()
  private limits = { minimum: [0, 0], maximum: [0, 0], fixed: false, ratio: 0 }
  private stopListening = () => {}
  private isPlaced: boolean
  private caption: CaptionButtons | undefined
  private edges: ResizeEdges | undefined
  /** On the way into the window manager's frame, which stands at 0,0 until the window is about to be seen. */
  private arriving = false
  /** What was asked of the window manager and is not yet seen. */
  private asked: { bounds: Rectangle; until: NodeJS.Timeout } | undefined

  constructor(
    private readonly desktop: Desktop,
    private readonly options: TopWindowOptions,
  ) {
    super()
    const { X, root, mask } = desktop
    this.id = X.AllocID()
    this.pages = new PageSlots(desktop, this.id)
    this.bounds = options.bounds
    this.isPlaced = options.placed
    const { x, y, width, height } = options.bounds
    X.CreateWindow(this.id, root, x, y, width, height, 0, 0, 0, 0, {
      backgroundPixel: options.background,
      overrideRedirect: !options.managed,
      eventMask: mask.StructureNotify! | mask.PropertyChange! | mask.FocusChange!,
    })
    desktop.listen(this.id, (event) => this.take(event))
    this.setText('WM_CLASS', `${options.appName.toLowerCase()}\0${options.appName}\0`)
    desktop.setNumbers(this.id, '_NET_WM_PID', 'CARDINAL', [process.pid])
    const { WM_DELETE_WINDOW, WM_TAKE_FOCUS } = desktop.atoms
    desktop.setNumbers(this.id, 'WM_PROTOCOLS', 'ATOM', [WM_DELETE_WINDOW, WM_TAKE_FOCUS])
    // The window manager leaves the focus to us: it would take it from the page at every click.
    const inputHint = 1
    const hints = [inputHint, ...Array<number>(8).fill(0)]
    X.ChangeProperty(0, this.id, X.atoms.WM_HINTS!, X.atoms.WM_HINTS!, 32, hints)
    desktop.setNumbers(this.id, '_NET_WM_WINDOW_TYPE', 'ATOM', [desktop.atoms[options.kind]])
    if (!options.managed && !options.parent) this.stayOnTop()
    if (!options.frame) {
      desktop.setNumbers(this.id, '_MOTIF_WM_HINTS', '_MOTIF_WM_HINTS', [2, 0, 0, 0, 0])
    }
    if (options.parent) {
      X.ChangeProperty(0, this.id, X.atoms.WM_TRANSIENT_FOR!, X.atoms.WINDOW!, 32, options.parent.id)
      options.parent.children.add(this)
    }
    this.writeSizeHints()
  }

  show(activate: boolean): void {
    const { desktop, id } = this
    // From then on they are the window manager's: a window coming back would be marked as hidden again.
    if (!this.mapped) {
      this.writeStates()
      this.arriving = true
      setImmediate(() => this.frameChanged())
    }
    this.mapped = true
    if (activate) desktop.X.DeleteProperty(id, desktop.atoms._NET_WM_USER_TIME)
    else desktop.setNumbers(id, '_NET_WM_USER_TIME', 'CARDINAL', [0])
    desktop.X.MapWindow(id)
    this.tellPages()
    this.stackChildren()
    if (activate) this.activate()
  }

  hide(): void {
    this.mapped = false
    this.states.delete('hidden')
    this.desktop.X.UnmapWindow(this.id)
    // The window manager of a managed window has to be told as well.
    this.desktop.X.SendEvent(
      this.desktop.root,
      0,
      this.desktop.mask.SubstructureRedirect! | this.desktop.mask.SubstructureNotify!,
      { name: 'UnmapNotify', event: this.desktop.root, wid: this.id },
    )
    this.tellPages()
  }

  activate(): void {
    if (this.options.managed) this.desktop.activate(this.id)
  }

  raise(): void {
    this.desktop.X.ConfigureWindow(this.id, { stackMode: 0 })
    this.stackChildren()
  }

  minimize(): void {
    this.desktop.askManager(this.id, 'WM_CHANGE_STATE', [3])
  }

  setBounds(bounds: Rectangle): void {
    this.frameChanged()
    this.bounds = bounds
    this.isPlaced = true
    if (this.mapped && this.options.managed) this.expect(bounds)
    this.writeSizeHints()
    this.desktop.X.ConfigureWindow(this.id, bounds)
    this.edges?.place(bounds)
  }

  setLimits(limits: Partial<typeof this.limits>): void {
    this.limits = { ...this.limits, ...limits }
    this.writeSizeHints()
  }

  /** The buttons that stand over a title bar which the page draws. */
  setCaption(colours: CaptionColours): void {
    this.caption?.setColours(colours)
    const parent = { id: this.id, width: this.bounds.width }
    this.caption ??= new CaptionButtons(this.desktop, parent, colours, (action) =>
      this.emit('caption', action),
    )
  }

  setState(state: WindowState, on: boolean): void {
    // Also when it seems so already: the window manager may not yet have done what was asked before.
    if (this.mapped && this.options.managed) {
      const [first = 0, second = 0] = stateAtoms[state].map((name) => this.desktop.atoms[name])
      this.desktop.askManager(this.id, '_NET_WM_STATE', [on ? 1 : 0, first, second, 1])
      // The others change when the window manager has done it.
      if (state !== 'above' && state !== 'sticky') return
    }
    if (on) this.states.add(state)
    else this.states.delete(state)
    if (!this.mapped) this.writeStates()
  }

  setTitle(title: string): void {
    const { X, atoms } = this.desktop
    X.ChangeProperty(0, this.id, atoms._NET_WM_NAME, atoms.UTF8_STRING, 8, Buffer.from(title))
    this.setText('WM_NAME', title)
  }

  setBackground(colour: number): void {
    this.desktop.X.ChangeWindowAttributes(this.id, { backgroundPixel: colour })
  }

  setOpacity(opacity: number): void {
    this.frameChanged()
    this.desktop.setNumbers(this.id, '_NET_WM_WINDOW_OPACITY', 'CARDINAL', [
      Math.round(opacity * 0xffffffff) >>> 0,
    ])
  }

  /** Clicks then go to whatever lies below, until the window changes. */
  ignoreMouse(ignore: boolean): void {
    const { Op, Kind, Rectangles, Mask } = this.desktop.shape
    if (ignore) Rectangles(Op.Set, Kind.Input, this.id, 0, 0, [])
    else Mask(Op.Set, Kind.Input, this.id, 0, 0, 0)
  }

  /**
   * With every change of its place, state or look, also one to what it was, the runtime gives a window its clicks back,
   * and a little after it was shown once more.
   */
  frameChanged(): void {
    this.ignoreMouse(false)
  }

  /** Takes Escape from the pages while the window has the focus, until the answered function is called. */
  onEscape(run: () => void): () => void {
    const { X } = this.desktop
    const [anyModifier, goOn] = [0x8000, 1]
    X.GrabKey(this.id, 0, anyModifier, escapeKey, goOn, goOn)
    const stopListening = this.desktop.listen(this.id, ({ name }) => name === 'KeyPress' && run())
    return () => {
      stopListening()
      X.UngrabKey(this.id, escapeKey, anyModifier)
    }
  }

  /** Only these parts of the window are there; without any list all of it. */
  setShape(rectangles: Rectangle[] | undefined): void {
    const { Op, Kind, Rectangles, Mask } = this.desktop.shape
    if (!rectangles) return void Mask(Op.Set, Kind.Bounding, this.id, 0, 0, 0)
    const sides = rectangles.map(({ x, y, width, height }) => [x, y, width, height])
    Rectangles(Op.Set, Kind.Bounding, this.id, 0, 0, sides)
  }

  /** Orders the pages, the lowest first; our own buttons and edges stay over all of them. */
  stackPages(windows: number[]): void {
    this.pages.stack(windows)
    this.caption?.raise()
    this.arrangeEdges()
  }

  destroy(): void {
    clearTimeout(this.asked?.until)
    this.options.parent?.children.delete(this)
    this.stopListening()
    this.pages.forget()
    this.caption?.forget()
    this.edges?.forget()
    this.desktop.forget(this.id)
    this.desktop.X.DestroyWindow(this.id)
    this.removeAllListeners()
  }

  private take(event: XEvent): void {
    switch (event.name) {
      case 'MapNotify':
        this.arriving = false
        void this.refresh()
        break
      case 'ConfigureNotify':
      case 'ReparentNotify':
        void this.refresh()
        break
      case 'PropertyNotify':
        if (event.atom === this.desktop.atoms._NET_WM_STATE) void this.refresh()
        break
      case 'FocusIn':
      case 'FocusOut':
        this.takeFocus(event)
        break
      case 'ClientMessage':
        if (event.data[0] === this.desktop.atoms.WM_DELETE_WINDOW) this.emit('closeAsked')
        if (event.data[0] === this.desktop.atoms.WM_TAKE_FOCUS) this.pages.takeFocus(event.data[1] ?? 0)
    }
  }

  /** What gives the focus to this window itself means the page in it. */
  private takeFocus({ name, detail, mode }: XEvent): void {
    const grabbed = mode === 1 || mode === 2
    const toPage = name === 'FocusOut' && detail === 2
    const onPointer = detail > 4
    if (grabbed || toPage || onPointer) return
    const focused = name === 'FocusIn'
    const onItself = detail !== 1 && detail !== 4
    if (!focused && this.desktop.lastOffered === this.id) this.desktop.lastOffered = undefined
    this.pages.focusMoved(focused)
    if (onItself) this.pages.passOn()
    if (focused === this.focused) return
    this.focused = focused
    this.emit(focused ? 'focus' : 'blur')
  }

  /** A window without a frame is resized by its own edges. */
  private arrangeEdges(): void {
    const { frame, managed } = this.options
    if (frame || !managed || (!this.edges && this.limits.fixed)) return
    this.edges ??= new ResizeEdges(this.desktop, this.id, this.bounds)
    this.edges.place(this.bounds)
    const fillsScreen = this.states.has('maximized') || this.states.has('fullscreen')
    this.edges.show(!this.limits.fixed && !fillsScreen)
  }

  /** Place, size and states are read together, so that a maximised size is known to be one. */
  private async refresh(): Promise<void> {
    const { X, root } = this.desktop
    const { arriving } = this
    const read = await Promise.all([
      answer<{ width: number; height: number }>((reply) => X.GetGeometry(this.id, reply)),
      answer<{ destX: number; destY: number }>((reply) => X.TranslateCoordinates(this.id, root, 0, 0, reply)),
      this.desktop.numbersOf(this.id, '_NET_WM_STATE'),
    ]).catch(() => undefined)
    if (!read) return
    const [{ width, height }, { destX: x, destY: y }, atoms] = read
    const statesChanged = this.mapped && this.options.managed && this.takeStates(atoms)
    const bounds = { x, y, width, height }
    const isOld = arriving || (this.asked && !sameRectangle(bounds, this.asked.bounds))
    if (!isOld) {
      clearTimeout(this.asked?.until)
      this.asked = undefined
      if (!sameRectangle(bounds, this.bounds)) {
        this.bounds = bounds
        this.frameChanged()
        this.edges?.place(bounds)
        this.emit('configured')
      }
    }
    if (!statesChanged) return
    this.frameChanged()
    this.tellPages()
    this.arrangeEdges()
    this.emit('states')
  }

  /** Until the window manager has moved the window, what it reports is older than what was asked. */
  private expect(bounds: Rectangle): void {
    clearTimeout(this.asked?.until)
    const until = setTimeout(() => {
      this.asked = undefined
      void this.refresh()
    }, 300)
    this.asked = { bounds, until: until.unref() }
  }

  private takeStates(atoms: number[]): boolean {
    const before = [...this.states].join()
    for (const state of Object.keys(stateAtoms) as WindowState[]) {
      if (stateAtoms[state].every((name) => atoms.includes(this.desktop.atoms[name]))) this.states.add(state)
      else this.states.delete(state)
    }
    return before !== [...this.states].join()
  }

  private writeStates(): void {
    const names = [...this.states].flatMap((state) => stateAtoms[state])
    this.desktop.setNumbers(
      this.id,
      '_NET_WM_STATE',
      'ATOM',
      names.map((name) => this.desktop.atoms[name]),
    )
  }

  private tellPages(): void {
    this.pages.tellHidden(!this.mapped || this.states.has('hidden'))
  }

  /** The window manager puts the windows it knows over the others whenever it orders them. */
  private stayOnTop(): void {
    const { atoms, root } = this.desktop
    this.desktop.select(root, this.desktop.mask.PropertyChange!)
    this.stopListening = this.desktop.listen(root, (event) => {
      const isOrder = event.name === 'PropertyNotify' && event.atom === atoms._NET_CLIENT_LIST_STACKING
      if (isOrder && this.mapped) this.raise()
    })
  }

  /** Where no window manager does it, a window's children are put back over it. */
  private stackChildren(): void {
    for (const child of this.children) {
      // Also one that isn't shown yet: it comes where it lies.
      if (!child.options.managed) child.raise()
    }
  }

  private writeSizeHints(): void {
    const { minimum, maximum, fixed, ratio } = this.limits
    const size = [this.bounds.width, this.bounds.height]
    const [least, most] = fixed ? [size, size] : [minimum, maximum]
    const placed = this.isPlaced ? 1 | 4 : 0
    const flags = placed | 2 | 8 | 16 | (most.some(Boolean) ? 32 : 0) | (ratio ? 128 : 0) | 512
    const top = most.map((side) => side || 0x7fff)
    // The runtime says it in hundredths, so that the window manager gives 16:9 up for something near it.
    const aspect = [Math.trunc(ratio * 100), 100]
    const staticGravity = 10
    const hints = [flags, 0, 0, 0, 0, ...least, ...top, 0, 0, ...aspect, ...aspect, 0, 0, staticGravity]
    const { X } = this.desktop
    X.ChangeProperty(0, this.id, X.atoms.WM_NORMAL_HINTS!, X.atoms.WM_SIZE_HINTS!, 32, hints)
  }

  private setText(name: 'WM_CLASS' | 'WM_NAME', text: string): void {
    const { X } = this.desktop
    X.ChangeProperty(0, this.id, X.atoms[name]!, X.atoms.STRING!, 8, text)
  }
}

export function sameRectangle(one: Rectangle, other: Rectangle): boolean {
  return one.x === other.x && one.y === other.y && one.width === other.width && one.height === other.height
}
