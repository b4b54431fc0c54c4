/** "requiresApproval" is registered, but switched off in the system's own settings. */
export type LoginStatus = 'enabled' | 'requiresApproval' | 'notRegistered' | 'notFound'

/** How the system starts the program when the person signs in. Every member answers at once. */
export interface LoginItemService {
  status(): LoginStatus
  /** Throws with a message for the person when it can't, as does `unregister`. */
  register(): void
  unregister(): void
  /** Opens the system's page for the entry, where there is one. */
  openLoginItemsSettings(): void
  /** True where only the system switches the start, and the program can't. */
  readonly managedByWindows?: boolean
}
