import type { ComposedAlert } from '../alerts/ComposedAlert'

/** The desktop's notifications. None of these fails its caller. */
export interface Notifier {
  /** Shows an alert now; a pending one of the same identifier is dropped. */
  deliver(alert: ComposedAlert): void
  /** Holds an alert until its time; a pending one of the same identifier is replaced. */
  schedule(alert: ComposedAlert, fireDate: number): void
  removePending(identifiers: readonly string[]): void
  removeDelivered(identifiers: readonly string[]): void
  /** Shows what is due by now, or gives it up where it is too late. A timer may not count time that was slept. */
  wake?(): void
  /** Soonest first. */
  pendingIdentifiers(): Promise<string[]>
}
