import type { Schedule } from '../../../core/desktop/timers'
import { SingleTimer } from '../SingleTimer'

interface Options {
  schedule: Schedule
  /** Whether the bar hides over full-screen applications at all. Without that, no timer runs. */
  enabled: () => boolean
  /** One look at what is full screen. */
  tick: () => void
  /** Whether the answer still matters to anybody. */
  wanted?: () => boolean
  seconds?: number
}

/** Looks every few seconds whether an application is full screen: the system doesn't say so by itself. */
export class FullScreenWatch {
  private isRunning = false
  private readonly timer: SingleTimer

  constructor(private readonly options: Options) {
    this.timer = new SingleTimer(options.schedule)
  }

  start(): void {
    if (this.isRunning) return
    this.isRunning = true
    this.turn()
  }

  /** Takes a turn now, after a change of the switch. */
  refresh(): void {
    if (this.isRunning) this.turn()
  }

  /** Stops unless it is still wanted. */
  settle(): void {
    if (this.options.wanted?.() === false) this.stop()
  }

  stop(): void {
    this.isRunning = false
    this.timer.stop()
  }

  private turn(): void {
    const { tick, enabled, seconds = 2 } = this.options
    this.timer.stop()
    tick()
    this.settle()
    if (this.isRunning && enabled()) this.timer.set(seconds, () => this.turn())
  }
}
