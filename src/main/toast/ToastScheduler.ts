import type { Schedule } from '../../core/desktop/timers'
import { DAY, SECOND } from '../../core/time/iso'

interface Options<T> {
  now: () => number
  schedule: Schedule
  /** How late a request may still fire, in milliseconds. */
  graceMs: number
  onFire: (identifier: string, payload: T, late: number) => void
  /** The request came due too late, and is gone. */
  onMiss?: (identifier: string, payload: T, late: number) => void
}

interface Request<T> {
  fireAt: number
  payload: T
  /** Equal instants fire in the order in which they were asked for. */
  sequence: number
}

/** The longest single wait. Timers hold 31 bits of milliseconds, and the clock may have been set meanwhile. */
const maxStep = 24 * DAY
/** From a planner's look at the clock to its request. */
const pastTolerance = SECOND

/** Holds requests until their instant, by the wall clock: a timer may not count the time that the computer slept. */
export class ToastScheduler<T> {
  private readonly pending = new Map<string, Request<T>>()
  private sequence = 0
  private cancelTimer = () => {}
  private isFiring = false

  constructor(private readonly options: Options<T>) {}

  schedule(identifier: string, fireAt: number, payload: T): void {
    const late = this.options.now() - fireAt
    if (late > pastTolerance) {
      this.remove([identifier])
      this.options.onMiss?.(identifier, payload, late)
      return
    }
    this.sequence += 1
    this.pending.set(identifier, { fireAt, payload, sequence: this.sequence })
    this.rearm()
  }

  remove(identifiers: readonly string[]): void {
    const removed = identifiers.filter((identifier) => this.pending.delete(identifier))
    if (removed.length > 0) this.rearm()
  }

  has(identifier: string): boolean {
    return this.pending.has(identifier)
  }

  fireDate(identifier: string): number | undefined {
    return this.pending.get(identifier)?.fireAt
  }

  /** Soonest first. */
  pendingIdentifiers(): string[] {
    return this.inOrder().map(([identifier]) => identifier)
  }

  /** Fires or drops what is due, then waits for the next. */
  rearm(): void {
    // The pass under way does so at its end.
    if (this.isFiring) return
    this.cancelTimer()
    this.isFiring = true
    try {
      this.fireDue()
    } finally {
      this.isFiring = false
    }
    if (this.pending.size === 0) return
    const next = Math.min(...Array.from(this.pending.values(), ({ fireAt }) => fireAt))
    const wait = Math.min(Math.max(0, next - this.options.now()), maxStep)
    this.cancelTimer = this.options.schedule(wait / SECOND, () => this.rearm())
  }

  clear(): void {
    this.cancelTimer()
    this.pending.clear()
  }

  private fireDue(): void {
    const { now, graceMs, onFire, onMiss } = this.options
    const instant = now()
    for (const [identifier, request] of this.inOrder(instant)) {
      const late = instant - request.fireAt
      // An earlier one of this pass may have replaced it.
      if (this.pending.get(identifier) !== request) continue
      this.pending.delete(identifier)
      try {
        if (late <= graceMs) onFire(identifier, request.payload, late)
        else onMiss?.(identifier, request.payload, late)
      } catch {
        // The others have their time too.
      }
    }
  }

  private inOrder(until = Number.POSITIVE_INFINITY): [string, Request<T>][] {
    return [...this.pending]
      .filter(([, { fireAt }]) => fireAt <= until)
      .sort(([, a], [, b]) => a.fireAt - b.fireAt || a.sequence - b.sequence)
  }
}
