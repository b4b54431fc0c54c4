import type { ComposedAlert } from '../core/alerts/ComposedAlert'
import type { Notifier } from '../core/desktop/Notifier'

/** Remembers what it was told to show. */
export class RecordingNotifier implements Notifier {
  /** Every alert ever delivered, in order. */
  readonly delivered: ComposedAlert[] = []
  readonly pending = new Map<string, { alert: ComposedAlert; fireDate: number }>()
  /** What still stands on the screen. */
  readonly showing = new Map<string, ComposedAlert>()

  deliver(alert: ComposedAlert): void {
    this.pending.delete(alert.identifier)
    this.delivered.push(alert)
    this.showing.set(alert.identifier, alert)
  }

  schedule(alert: ComposedAlert, fireDate: number): void {
    this.pending.set(alert.identifier, { alert, fireDate })
  }

  removePending(identifiers: readonly string[]): void {
    for (const identifier of identifiers) this.pending.delete(identifier)
  }

  removeDelivered(identifiers: readonly string[]): void {
    for (const identifier of identifiers) this.showing.delete(identifier)
  }

  async pendingIdentifiers(): Promise<string[]> {
    return [...this.pending].sort(([, a], [, b]) => a.fireDate - b.fireDate).map(([identifier]) => identifier)
  }

  /** Delivers what has fallen due, as the desktop would have. */
  fireDue(now: number): void {
    const due = [...this.pending.values()].filter(({ fireDate }) => fireDate <= now)
    for (const { alert } of due.sort((a, b) => a.fireDate - b.fireDate)) this.deliver(alert)
  }
}
