import { holdsSame, sameValue } from '../core/base/values'
import {
  type AppSnapshot,
  type SectionName,
  type SnapshotChange,
  type SnapshotSections,
  type StateKey,
  sectionNames,
  stateKeys,
} from '../shared/AppSnapshot'
import { type DetailsNeeded, detailKeys, withoutDetails } from '../shared/sentSnapshot'
import { ChangedEntries } from './ChangedEntries'

/** The clock and timers, in milliseconds. */
export interface PublisherTimers {
  now(): number
  setTimer(run: () => void, delay: number): unknown
  clearTimer(handle: unknown): void
  /** Runs once the current run of work and everything that waits only for promises is done. */
  immediate(run: () => void): void
}

const realTimers: PublisherTimers = {
  now: Date.now,
  setTimer: setTimeout,
  clearTimer: (handle) => clearTimeout(handle as NodeJS.Timeout),
  immediate: setImmediate,
}

interface Options {
  /** Every section as it is now. Records are replaced when they change, never edited. */
  sections: () => SnapshotSections
  /** Tells of every change that a window can see. */
  onChange: (listener: () => void) => () => void
  send: (change: SnapshotChange) => void
}

/**
 * Builds what every window draws and sends what has changed: a burst of changes is one send, and sends keep their
 * distance.
 */
export class SnapshotPublisher {
  /** In milliseconds between the starts of two sends. */
  static readonly minimumInterval = 100
  /** So many details keep no first picture waiting. */
  static readonly fewDetails = 20

  private revision = 0
  private readonly versions: Record<string, number> = {}
  /** What each path held when its version last changed. */
  private readonly seen = new Map<string, unknown>()
  /** The last broadcast, which the next one goes on from. */
  private sent: Pick<AppSnapshot, 'revision' | 'versions'> = { revision: 0, versions: {} }
  private readonly changedEntries = new ChangedEntries<StateKey>()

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

  /** A new snapshot, whole, with the next revision. */
  current(): AppSnapshot {
    const sections = this.options.sections()
    this.revision += 1
    for (const key of stateKeys) {
      const path = `state.${key}`
      const value = sections.state[key]
      const before = this.seen.get(path)
      // The state holds more than could be compared many times a second.
      if (this.version(path, value, Object.is)) this.changedEntries.note(key, before, value)
    }
    for (const name of sectionNames) this.version(name, sections[name], sameValue)
    return { ...sections, revision: this.revision, versions: { ...this.versions } }
  }

  /** A new snapshot for a page that asks. */
  answer(needed: DetailsNeeded): AppSnapshot {
    const snapshot = this.current()
    const { state } = snapshot
    const details = detailKeys.flatMap((key) => Object.keys(state[key] ?? {}))
    // Until the first tick has ended, no match is known but by them.
    const isNoneKnown = Object.keys(state.knownEvents ?? {}).length === 0
    const comeAtOnce = isNoneKnown || details.length <= SnapshotPublisher.fewDetails
    return needed === 'now' || (needed === 'later' && comeAtOnce) ? snapshot : withoutDetails(snapshot)
  }

  /** Asks for one send soon, never from inside the change itself. */
  changed(): void {
    if (this.isStopped || this.pending) return
    const { minimumInterval } = SnapshotPublisher
    const rest = this.lastSentAt + minimumInterval - this.timers.now()
    if (rest <= 0) {
      this.pending = 'endOfRun'
      this.timers.immediate(() => this.send())
    } else {
      // After a clock was set back, the last send lies ahead.
      this.pending = { timer: this.timers.setTimer(() => this.send(), Math.min(rest, minimumInterval)) }
    }
  }

  stop(): void {
    this.isStopped = true
    this.unsubscribe()
    if (typeof this.pending === 'object') this.timers.clearTimer(this.pending.timer)
    this.pending = undefined
  }

  /** Whether the path's value is another than it was. */
  private version(path: string, value: unknown, isSame: (a: unknown, b: unknown) => boolean): boolean {
    if (this.seen.has(path) && isSame(this.seen.get(path), value)) return false
    this.seen.set(path, value)
    this.versions[path] = (this.versions[path] ?? 0) + 1
    return true
  }

  private send(): void {
    this.pending = undefined
    if (this.isStopped) return
    this.lastSentAt = this.timers.now()
    const snapshot = this.current()
    // What was changed may have been changed back, or be nothing that a window sees.
    if (!holdsSame(snapshot.versions, this.sent.versions)) this.options.send(this.changeOf(snapshot))
  }

  /** What a window needs that holds the last broadcast, or anything newer. */
  private changeOf({ revision, versions, ...sections }: AppSnapshot): SnapshotChange {
    const { sent } = this
    const hasChanged = (path: string) => versions[path] !== sent.versions[path]
    const keys = stateKeys.filter((key) => hasChanged(`state.${key}`) && sections.state[key] !== undefined)
    const entries = this.changedEntries.take(sections.state)
    const change = {
      revision,
      versions,
      since: sent.revision,
      state: pick(
        sections.state,
        keys.filter((key) => !(key in entries)),
      ),
      entries,
      ...pick<Omit<SnapshotSections, 'state'>, SectionName>(sections, sectionNames.filter(hasChanged)),
    }
    this.sent = { revision, versions }
    return change
  }
}

function pick<T extends object, Key extends keyof T>(record: T, keys: readonly Key[]): Partial<Pick<T, Key>> {
  return Object.fromEntries(keys.map((key) => [key, record[key]])) as Partial<Pick<T, Key>>
}
