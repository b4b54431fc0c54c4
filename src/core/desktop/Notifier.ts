import type { ComposedAlert } from '../alerts/ComposedAlert'

/** The desktop's notifications. None of these fails its caller. */
export interface Notifier {
  /** Shows an alert now; a pending one of the same identifier is dropped. */
  deliver(alert: ComposedAlert): void
  /** Holds an alert until its time; a pending one of the same identifier is replaced. */
  schedule(alert: ComposedAlert, fireDate: number): void
  removePending(identifiers: readonly string[]): void
  removeDelivered(identifiers: readonly string[]): void
  /** Soonest first. */
  pendingIdentifiers(): Promise<string[]>
}
