import { canonical } from '../core/base/values'
import { type AppSnapshot, type SnapshotSections, sectionNames, stateKeys } from '../shared/AppSnapshot'

/** The clock and timers, in milliseconds. */
export interface PublisherTimers {
  now(): number
  setTimer(run: () => void, delay: number): unknown
  clearTimer(handle: unknown): void
  /** Runs at the end of the current run of work, before the loop takes any timer or message. */
  immediate(run: () => void): void
}

const realTimers: PublisherTimers = {
  now: Date.now,
  setTimer: setTimeout,
  clearTimer: (handle) => clearTimeout(handle as NodeJS.Timeout),
  immediate: process.nextTick,
}

interface Options {
  /** Every section as it is now. */
  sections: () => SnapshotSections
  /** Tells of every change that a window can see. */
  onChange: (listener: () => void) => () => void
  send: (snapshot: AppSnapshot) => void
}

/** Builds what every window draws and sends it after changes: a burst is one send, and sends keep their distance. */
export class SnapshotPublisher {
  /** In milliseconds between the starts of two sends. */
  static readonly minimumInterval = 100

  private revision = 0
  private readonly versions: Record<string, number> = {}
  /** What each path held when its version last changed: a value of the state itself, a section's canonical text. */
  private readonly seen = new Map<string, unknown>()
  private pending: 'endOfRun' | { timer: unknown } | undefined
  private lastSentAt = Number.NEGATIVE_INFINITY
  private isStopped = false
  private readonly unsubscribe: () => void

  constructor(
    private readonly options: Options,
    private readonly timers = realTimers,
  ) {
    this.unsubscribe = options.onChange(() => this.changed())
  }

  /** A new snapshot, with the next revision. */
  current(): AppSnapshot {
    const sections = this.options.sections()
    this.revision += 1
    // The state's values are replaced whole, never edited, so identity tells a change.
    for (const key of stateKeys) this.version(`state.${key}`, sections.state[key])
    for (const name of sectionNames) this.version(name, JSON.stringify(canonical(sections[name])))
    return { ...sections, revision: this.revision, versions: { ...this.versions } }
  }

  /** Asks for one send soon, never from inside the change itself. */
  changed(): void {
    if (this.isStopped || this.pending) return
    const wait = Math.max(0, this.lastSentAt + SnapshotPublisher.minimumInterval - this.timers.now())
    if (wait === 0) {
      this.pending = 'endOfRun'
      this.timers.immediate(() => this.send())
    } else {
      this.pending = { timer: this.timers.setTimer(() => this.send(), wait) }
    }
  }

  stop(): void {
    this.isStopped = true
    this.unsubscribe()
    if (typeof this.pending === 'object') this.timers.clearTimer(this.pending.timer)
    this.pending = undefined
  }

  private version(path: string, value: unknown): void {
    if (this.seen.has(path) && this.seen.get(path) === value) return
    this.seen.set(path, value)
    this.versions[path] = (this.versions[path] ?? 0) + 1
  }

  private send(): void {
    this.pending = undefined
    if (this.isStopped) return
    this.lastSentAt = this.timers.now()
    this.options.send(this.current())
  }
}
