import { Emitter } from '../../../../core/base/Emitter'
import type { AppSnapshot, SnapshotChange } from '../../../../shared/AppSnapshot'
import { type DetailsNeeded, received, withoutDetails } from '../../../../shared/sentSnapshot'
import { bridge } from '../bridge'
import { warn } from '../warn'
import { mergeSnapshot } from './mergeSnapshot'

/** The page's read-only copy of the main process's state. */
export class SnapshotStore {
  private readonly accepted = new Emitter()
  private value?: AppSnapshot
  private started = false
  private isAsking = false
  private details: DetailsNeeded = 'never'
  /** Changes that came while an answer is on its way, or after one that was lost. In their order. */
  private readonly waiting: SnapshotChange[] = []

  get current(): AppSnapshot | undefined {
    return this.value
  }

  /** The listener is called after each newer snapshot, until the function given back is. */
  readonly subscribe = (listener: () => void): (() => void) => this.accepted.on(listener)

  /** Takes a whole snapshot, or a change that goes on from what is held; older ones are dropped. */
  receive(next: AppSnapshot | SnapshotChange): void {
    if ('since' in next) {
      this.waiting.push(next)
      void this.catchUp()
    } else {
      this.take(next)
    }
  }

  start(details: DetailsNeeded = 'never'): void {
    const road = bridge()
    if (this.started || !road) return
    this.started = true
    this.details = details
    // Listening comes first, so that no push is lost while the answer is on its way.
    road.onSnapshot((change) => this.receive(received(change)))
    void this.catchUp()
  }

  /** From now on the page holds the details too. Settles once it does. */
  async askForDetails(): Promise<void> {
    this.details = 'now'
    void this.catchUp()
    while (!this.hasDetails) {
      await new Promise<void>((resolve) => {
        const stop = this.subscribe(() => {
          stop()
          resolve()
        })
      })
    }
  }

  private get hasDetails(): boolean {
    return this.value?.state.teamDetails !== undefined
  }

  /** Takes the changes that wait, and asks for as long as anything is missing. */
  private async catchUp(): Promise<void> {
    const road = bridge()
    if (this.isAsking) return
    this.isAsking = true
    try {
      while (!this.takeWaiting() && road) {
        const snapshot = await road.snapshot(this.hasDetails ? 'now' : this.details)
        if (!snapshot) break
        this.take(received(snapshot))
      }
    } catch (error) {
      warn(error, 'The snapshot could not be read: ')
    } finally {
      this.takeWaiting()
      this.isAsking = false
    }
  }

  /** Whether nothing is missing then. */
  private takeWaiting(): boolean {
    const { waiting } = this
    while (waiting[0] && waiting[0].since <= (this.value?.revision ?? 0)) this.take(waiting.shift()!)
    return this.value !== undefined && waiting.length === 0 && (this.hasDetails || this.details !== 'now')
  }

  private take(next: AppSnapshot | SnapshotChange): void {
    if (next.revision <= (this.value?.revision ?? 0)) return
    // A part of a value can't be laid over nothing.
    const taken = 'since' in next && !this.hasDetails ? withoutDetails(next) : next
    this.value = mergeSnapshot(this.value, taken, import.meta.env.DEV)
    this.accepted.emit()
  }
}

export const snapshotStore = new SnapshotStore()
