/*
 * Keeps the remembered window state in memory and saves it to one JSON file. Getters read the
 * current state and fill in defaults; setters go through `change`, which replaces the state and
 * restarts a timer, so a burst of changes ends in one write. `flush` writes early whatever still
 * waits, and has to be called before the process ends, because the timer doesn't keep it alive.
 */
import { lookUp } from '../../core/base/lookUp'
import { JSONFileStore } from '../../core/store/JSONFileStore'
import { barScaleRange, clampBarScale } from '../../shared/barSizes'
import type { Point, Rectangle } from './rectangles'
import { WindowsFile } from './WindowsFile'

export type BarShows = 'always' | 'moments'

/** The windows' places and the one-time marks of the desktop shell, written once things are quiet. */
export class WindowStateStore {
  static readonly fileName = 'windows.json'
  /** In milliseconds after the last change. */
  static readonly saveDelay = 600

  private readonly store: JSONFileStore<WindowsFile>
  private file: WindowsFile
  private waiting: NodeJS.Timeout | undefined

  constructor(directory: string, log: (message: string) => void, now: () => number = Date.now) {
    this.store = new JSONFileStore({
      directory,
      fileName: WindowStateStore.fileName,
      codec: WindowsFile,
      log,
      isDispensable: true,
    })
    // Without a usable file the state starts with no bar places; the other members may be absent.
    this.file = this.store.load(now()) ?? { bar: {} }
  }

  get appWindow(): WindowsFile['app'] {
    return this.file.app
  }

  setAppWindow(bounds: Rectangle, maximized: boolean): void {
    this.change({ app: { bounds: rectangleOf(bounds), maximized } })
  }

  barPosition(display: string): Point | undefined {
    return lookUp(this.file.bar, display)
  }

  get barDisplay(): string | undefined {
    return this.file.barDisplay
  }

  get trayNoticeShown(): boolean {
    return this.file.trayNoticeShown === true
  }

  markTrayNoticeShown(): void {
    this.change({ trayNoticeShown: true })
  }

  setBarPosition(display: string, { x, y }: Point): void {
    // Place and display change together, so the bar next shows where it was last put.
    this.change({ bar: { ...this.file.bar, [display]: { x, y } }, barDisplay: display })
  }

  /** The bar shows there next, at its place there. */
  setBarDisplay(display: string): void {
    if (display !== this.barDisplay) this.change({ barDisplay: display })
  }

  get barScale(): number {
    return this.file.barScale ?? barScaleRange.standard
  }

  setBarScale(scale: number): void {
    // Compared after clamping: with 1.05 stored, 1.06 becomes 1.05 and causes no write.
    const barScale = clampBarScale(scale)
    if (barScale !== this.file.barScale) this.change({ barScale })
  }

  /** The bar goes to its first place there. */
  forgetBarPosition(display: string): void {
    if (this.barPosition(display) === undefined) return
    // Copies all places but this one; `barDisplay` stays as it is.
    const { [display]: _, ...bar } = this.file.bar
    this.change({ bar })
  }

  get barTipShown(): boolean {
    return this.file.barTipShown === true
  }

  markBarTipShown(): void {
    this.change({ barTipShown: true })
  }

  get barShows(): BarShows {
    return this.file.barShows ?? 'moments'
  }

  setBarShows(mode: BarShows): void {
    // Only 'always' is stored. The default is expressed by absence, and the file's codec accepts
    // no other value.
    if (mode !== this.barShows) this.change({ barShows: mode === 'always' ? mode : undefined })
  }

  get barHidesOverFullScreen(): boolean {
    // The stored mark has the opposite sense: it is there when the bar stays over full screen.
    return this.file.barOverFullScreen !== true
  }

  setBarHidesOverFullScreen(hides: boolean): void {
    if (hides !== this.barHidesOverFullScreen) this.change({ barOverFullScreen: hides ? undefined : true })
  }

  get barMomentsNoteShown(): boolean {
    return this.file.barMomentsNoteShown === true
  }

  markBarMomentsNoteShown(): void {
    this.change({ barMomentsNoteShown: true })
  }

  /** How many score bar windows have shown their controls by themselves. */
  get barIntroCount(): number {
    return this.file.barIntroCount ?? 0
  }

  countBarIntro(): void {
    this.change({ barIntroCount: this.barIntroCount + 1 })
  }

  get streamWindow(): Rectangle | undefined {
    return this.file.stream
  }

  setStreamWindow(bounds: Rectangle): void {
    this.change({ stream: rectangleOf(bounds) })
  }

  /** Writes now what waits to be written. */
  flush(): void {
    // `waiting` is set only while a change is unsaved, so a second flush writes nothing.
    if (this.waiting) this.save()
  }

  private change(members: Partial<WindowsFile>): void {
    // A member given as undefined overwrites the old one, which is how a choice returns to its
    // default.
    this.file = { ...this.file, ...members }
    clearTimeout(this.waiting)
    this.waiting = setTimeout(() => this.save(), WindowStateStore.saveDelay)
    this.waiting.unref()
  }

  private save(): void {
    // Stops the pending timer when `flush` comes first; otherwise the same state would be written
    // twice.
    clearTimeout(this.waiting)
    this.waiting = undefined
    this.store.saveLogged(this.file)
  }
}

/**
 * Takes just the four numbers, so further properties of the caller's object don't reach the file.
 */
function rectangleOf({ x, y, width, height }: Rectangle): Rectangle {
  return { x, y, width, height }
}
