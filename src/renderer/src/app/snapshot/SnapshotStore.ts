import { Emitter } from '../../../../core/base/Emitter'
import type { AppSnapshot, SnapshotChange } from '../../../../shared/AppSnapshot'
import { bridge } from '../bridge'
import { warn } from '../warn'
import { mergeSnapshot } from './mergeSnapshot'

/** The page's read-only copy of the main process's state. */
export class SnapshotStore {
  private readonly accepted = new Emitter()
  private value?: AppSnapshot
  private started = false
  private isAsking = false
  /** The newest change that could not be taken. */
  private missedRevision = 0

  get current(): AppSnapshot | undefined {
    return this.value
  }

  /** The listener is called after each newer snapshot, until the function given back is. */
  readonly subscribe = (listener: () => void): (() => void) => this.accepted.on(listener)

  /** Takes a whole snapshot, or a change that goes on from what is held; older ones are dropped. */
  receive(next: AppSnapshot | SnapshotChange): void {
    const held = this.value?.revision ?? 0
    if (next.revision <= held) return
    if ('since' in next && next.since > held) {
      this.missedRevision = next.revision
      void this.ask()
      return
    }
    this.value = mergeSnapshot(this.value, next, import.meta.env.DEV)
    this.accepted.emit()
  }

  start(): void {
    const road = bridge()
    if (this.started || !road) return
    this.started = true
    // Listening comes first, so that no push is lost while the answer is on its way.
    road.onSnapshot((change) => this.receive(change))
    void this.ask()
  }

  /** Asks until the answer is as new as every change that was missed meanwhile. */
  private async ask(): Promise<void> {
    const road = bridge()
    if (this.isAsking || !road) return
    this.isAsking = true
    try {
      do {
        const snapshot = await road.snapshot()
        if (!snapshot) break
        this.receive(snapshot)
      } while ((this.value?.revision ?? 0) < this.missedRevision)
    } catch (error) {
      warn(error, 'The snapshot could not be read: ')
    } finally {
      this.isAsking = false
    }
  }
}

export const snapshotStore = new SnapshotStore()
