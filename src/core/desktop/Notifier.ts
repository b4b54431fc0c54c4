import type { ComposedAlert } from '../alerts/ComposedAlert'

/** The desktop's notifications. None of these fails its caller. */
export interface Notifier {
  /** Shows an alert now; a pending one of the same identifier is dropped. */
  deliver(alert: ComposedAlert): void
  /**
   * Holds an alert until its time; a pending one of the same identifier is replaced. The computer may sleep through
   * that time: `shownAt` gives the alert as it reads at the instant at which it is shown.
   */
  schedule(alert: ComposedAlert, fireDate: number, shownAt?: (now: number) => ComposedAlert): void
  removePending(identifiers: readonly string[]): void
  removeDelivered(identifiers: readonly string[]): void
  /** Shows what is due by now, or gives it up where it is too late. A timer may not count time that was slept. */
  wake?(): void
  /** Soonest first. */
  pendingIdentifiers(): Promise<string[]>
}
