/** What the computer tells of itself. Whoever starts the monitors fills the slots and empties them again. */
export interface SystemMonitors {
  onOnlineChange?: ((isOnline: boolean) => void) | undefined
  onWillSleep?: (() => void) | undefined
  onDidWake?: (() => void) | undefined
  /** The zone itself, its rules or its present offset. */
  onTimeZoneChange?: (() => void) | undefined
  /** As last read. The slot tells only of changes since. */
  readonly isOnline: boolean
  start(): void
  stop(): void
}
