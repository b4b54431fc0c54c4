/** An image as the disk keeps it. */
export interface ArtworkEntry {
  data: Uint8Array
  contentType: string
  etag?: string
  /** When it was written or last confirmed by the service. */
  storedAt: number
  /** Seconds for which it may be used without asking the service. */
  maxAge: number
}

/** Images kept on disk under their web address. Any operation may fail. */
export interface ArtworkDiskCache {
  get(url: string): Promise<ArtworkEntry | undefined>
  put(url: string, entry: ArtworkEntry): Promise<void>
  clear(): Promise<void>
}
