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

  constructor(private capacity = defaultCapacity) {}

  /** For so many answers that come again in turn, beside others: with less room, none would ever be found. */
  makeRoomFor(answers: number): void {
    this.capacity = defaultCapacity + answers
  }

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
      if (this.entries.size <= this.capacity) break
      this.entries.delete(oldest)
    }
  }

  remove(key: string): void {
    this.entries.delete(key)
  }
}
