/** A local pipe or socket to the Discord client; each try at an endpoint takes a fresh one. */
export interface DiscordSocket {
  /** Whether the endpoint accepted; false too where there is none. */
  connect(path: string): Promise<boolean>
  write(bytes: Uint8Array): void
  close(): void
  /** Takes every chunk that arrives. */
  onData: ((bytes: Uint8Array) => void) | undefined
  /** Told when the other side ends an accepted connection. */
  onClose: (() => void) | undefined
}
