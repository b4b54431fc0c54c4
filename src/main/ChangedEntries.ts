import type { EntryChange } from '../shared/AppSnapshot'

type Entries = Readonly<Record<string, unknown>>

/**
 * Remembers which entries of large records changed, so that one goal doesn't send two thousand matches. Every value
 * that a record takes must be noted: a window may hold any of them.
 */
export class ChangedEntries<Key extends string> {
  /** The ids that changed in each record; "all" for a value that has to go whole. */
  private readonly ids = new Map<Key, Set<string> | 'all'>()

  note(key: Key, before: unknown, now: unknown): void {
    const known = this.ids.get(key) ?? new Set()
    if (known === 'all' || !isEntries(before) || !isEntries(now)) {
      this.ids.set(key, 'all')
      return
    }
    for (const id of Object.keys({ ...before, ...now })) if (before[id] !== now[id]) known.add(id)
    this.ids.set(key, known)
  }

  /** The changes since the last call, of the records that changed only in part. */
  take(records: { readonly [K in Key]?: unknown }): { [K in Key]?: EntryChange } {
    const changes: { [K in Key]?: EntryChange } = {}
    for (const [key, ids] of this.ids) {
      const record = records[key]
      if (ids === 'all' || !isEntries(record)) continue
      const [set, removed] = [{} as Record<string, unknown>, [] as string[]]
      for (const id of ids) {
        if (Object.hasOwn(record, id)) set[id] = record[id]
        else removed.push(id)
      }
      changes[key] = { set, removed }
    }
    this.ids.clear()
    return changes
  }
}

function isEntries(value: unknown): value is Entries {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype
}
