import type { Envelope } from './Envelope'

interface ETagEntry {
  etag: string
  /** What the answer that carried the tag says: one that hasn't changed is not read again. */
  envelope: Envelope<unknown>
}

const defaultCapacity = 128

/** The last answers by their full address. The least recently used goes first. */
export class ETagCache {
  private readonly entries = new Map<string, ETagEntry>()

  constructor(private readonly capacity = defaultCapacity) {}

  get count(): number {
    return this.entries.size
  }

  entry(key: string): ETagEntry | undefined {
    const entry = this.entries.get(key)
    if (entry) this.store(entry, key)
    return entry
  }

  store(entry: ETagEntry, key: string): void {
    this.entries.delete(key)
    this.entries.set(key, entry)
    for (const oldest of this.entries.keys()) {
      if (this.entries.size <= Math.max(1, this.capacity)) break
      this.entries.delete(oldest)
    }
  }

  remove(key: string): void {
    this.entries.delete(key)
  }
}
