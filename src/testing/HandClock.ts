import { CancellationError, type Schedule, type Sleeper } from '../core/desktop/timers'

interface Timer {
  due: number
  run: () => void
}

/** A clock turned by hand, with the scheduler and the sleeper that run on it. */
export class HandClock {
  /** How many timers were ever set: what a quiet hour costs. */
  timersSet = 0
  private time: number
  private timers: Timer[] = []

  constructor(start: number) {
    this.time = start
  }

  readonly now = (): number => this.time

  /** The instants at which something is due, soonest first. */
  get due(): number[] {
    return this.timers.map((timer) => timer.due).sort((a, b) => a - b)
  }

  readonly schedule: Schedule = (seconds, run) => {
    const timer = { due: this.time + Math.max(0, seconds) * 1000, run }
    this.timersSet += 1
    this.timers.push(timer)
    return () => {
      this.timers = this.timers.filter((other) => other !== timer)
    }
  }

  readonly sleeper: Sleeper = {
    sleep: (seconds, _tolerance, signal) =>
      new Promise((resolve, reject) => {
        if (signal?.aborted) return reject(new CancellationError())
        const abort = () => {
          cancel()
          reject(new CancellationError())
        }
        const cancel = this.schedule(seconds, () => {
          signal?.removeEventListener('abort', abort)
          resolve()
        })
        signal?.addEventListener('abort', abort, { once: true })
      }),
  }

  /** Sets the clock without running what is due, as a sleeping computer does. */
  jumpTo(instant: number): void {
    this.time = instant
  }

  /** Turns the clock on, running each timer at its time, those set meanwhile included. */
  advance(seconds: number): void {
    const end = this.time + seconds * 1000
    while (this.runNext(end)) {
      // Each timer may set the next one.
    }
    this.time = Math.max(this.time, end)
  }

  /** As `advance`, letting promises settle after each timer. */
  async run(seconds: number): Promise<void> {
    const end = this.time + seconds * 1000
    await settled()
    while (this.runNext(end)) await settled()
    this.time = Math.max(this.time, end)
  }

  private runNext(end: number): boolean {
    const next = this.timers.reduce<Timer | undefined>(
      (first, timer) => (timer.due <= end && (!first || timer.due < first.due) ? timer : first),
      undefined,
    )
    if (!next) return false
    this.timers = this.timers.filter((timer) => timer !== next)
    this.time = Math.max(this.time, next.due)
    next.run()
    return true
  }
}

/** Everything that waits only for other promises has gone on. */
export function settled(): Promise<void> {
  return new Promise((resolve) => setImmediate(resolve))
}
