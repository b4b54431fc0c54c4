import type { BaseWindow } from 'electron'
import { sameValue } from '../../../core/base/values'
import { StreamWindowSize } from '../../../core/settings/StreamWindowSize'
import type { Rectangle } from '../rectangles'
import type { WindowStateStore } from '../WindowStateStore'
import { sizeLine } from './sizeLine'
import { whenPutDown } from './whenPutDown'

/** By so much a window manager moves or resizes the window of itself, to give it proportions that it has rounded. */
const slack = 4

interface Options {
  state: Pick<WindowStateStore, 'setStreamWindow'>
  log: (message: string) => void
  platform?: NodeJS.Platform
}

/** Where the stream window stands. Only the moves that a person made are remembered. */
export class StreamPlace {
  /** Ends the person's move at once. */
  readonly putDown: () => void
  /** The program itself moves the window: what that reports isn't the person's doing. */
  private isPlacing = false
  private readonly platform: NodeJS.Platform

  /**
   * `place` is where the window was last put, by the program or by hand. An asked size is never read back from the
   * window: on Windows a frameless one loses two pixels when it is given its proportions.
   */
  constructor(
    private readonly window: BaseWindow,
    private place: Rectangle,
    private readonly options: Options,
  ) {
    this.platform = options.platform ?? process.platform
    this.report('after it was made')
    this.whilePlacing(() => window.setAspectRatio(16 / 9))
    this.report('after setAspectRatio')
    this.put(place, 'after the asked bounds were set again')
    this.putDown = whenPutDown(window, this.platform, () => this.remember())
  }

  put(bounds: Rectangle, stage: string): void {
    this.whilePlacing(() => this.window.setBounds(bounds))
    this.place = { ...bounds }
    this.report(stage)
  }

  /** A player never starts in a frame too small for it. */
  restoreSize(): void {
    const { width, height, ...corner } = this.place
    const size = StreamWindowSize.restoredContentSize({ width, height })
    if (size.width === width && size.height === height) return
    this.put({ ...corner, ...size }, 'after its saved size was replaced by M')
  }

  /** Tells the log what was asked for and what the desktop made of it. */
  report(stage: string): void {
    this.options.log(sizeLine(this.window, this.place, stage, this.platform))
  }

  private remember(): void {
    const { window, isPlacing, place, options } = this
    if (isPlacing || window.isDestroyed() || window.isFullScreen()) return
    const { x, y, width, height } = window.getBounds()
    const isMoved = isApart(x, place.x) || isApart(y, place.y)
    const isResized = isApart(width, place.width) || isApart(height, place.height)
    const bounds = { ...place, ...(isMoved && { x, y }), ...(isResized && { width, height }) }
    if (sameValue(bounds, place)) return
    this.place = bounds
    options.state.setStreamWindow(bounds)
  }

  private whilePlacing(run: () => void): void {
    this.isPlacing = true
    try {
      run()
    } finally {
      this.isPlacing = false
    }
  }
}

/** Whether two lengths differ by more than the desktop's own doing. */
function isApart(one: number, other: number): boolean {
  return Math.abs(one - other) > slack
}
