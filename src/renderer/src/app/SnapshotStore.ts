import { Emitter } from '../../../core/base/Emitter'
import type { AppSnapshot } from '../../../shared/AppSnapshot'
import { bridge } from './bridge'
import { deepFreeze } from './deepFreeze'
import { warn } from './warn'

/** The page's read-only copy of the main process's state. */
export class SnapshotStore {
  private readonly accepted = new Emitter()
  private value?: AppSnapshot
  private started = false

  get current(): AppSnapshot | undefined {
    return this.value
  }

  /** The listener is called after each newer snapshot, until the function given back is. */
  readonly subscribe = (listener: () => void): (() => void) => this.accepted.on(listener)

  /** Takes a snapshot that is newer than the one held; the answer to the first request may be older than a push. */
  receive(next: AppSnapshot): void {
    if (this.value && next.revision <= this.value.revision) return
    this.value = mergeSnapshot(this.value, next, import.meta.env.DEV)
    this.accepted.emit()
  }

  start(): void {
    const road = bridge()
    if (this.started || !road) return
    this.started = true
    // Listening comes first, so that no push is lost while the answer is on its way.
    road.onSnapshot((snapshot) => this.receive(snapshot))
    road.snapshot().then(
      (snapshot) => snapshot && this.receive(snapshot),
      (error) => warn(error, 'The snapshot could not be read: '),
    )
  }
}

export const snapshotStore = new SnapshotStore()

/** The next snapshot, with every section and state value that kept its version still the same object. */
export function mergeSnapshot(
  previous: AppSnapshot | undefined,
  next: AppSnapshot,
  freeze: boolean,
): AppSnapshot {
  const fresh = <T>(value: T): T => (freeze ? deepFreeze(value) : value)
  const closed = <T>(record: T): T => (freeze ? Object.freeze(record) : record)
  const unchanged = (path: string) =>
    previous !== undefined &&
    Object.hasOwn(previous.versions, path) &&
    previous.versions[path] === next.versions[path]

  const sections = Object.entries(next).map(([name, section]) => {
    if (name === 'state') return [name, mergeState()]
    return [name, unchanged(name) ? previous?.[name as keyof AppSnapshot] : fresh(section)]
  })
  return closed(Object.fromEntries(sections))

  function mergeState(): AppSnapshot['state'] {
    const before: Record<string, unknown> = previous?.state ?? {}
    const now: Record<string, unknown> = next.state
    const versioned = Object.keys(next.versions).filter((path) => path.startsWith('state.'))
    const keys = new Set([
      ...Object.keys(now),
      ...Object.keys(before),
      ...versioned.map((path) => path.slice('state.'.length)),
    ])
    const changed = [...keys].filter((key) => !unchanged(`state.${key}`))
    if (previous && changed.length === 0) return previous.state

    const merged = { ...before }
    for (const key of changed) {
      if (now[key] === undefined) delete merged[key]
      else merged[key] = fresh(now[key])
    }
    return closed(merged)
  }
}
