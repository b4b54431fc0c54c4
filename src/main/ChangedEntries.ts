import type { EntryChange } from '../shared/AppSnapshot'

type Entries = Readonly<Record<string, unknown>>

/**
 * Remembers which entries of large records and lists changed, so that one goal doesn't send two thousand matches.
 * Every value that one takes must be noted: a window may hold any of them.
 */
export class ChangedEntries<Key extends string> {
  /** The ids that changed in each value; "all" where it has to go whole. */
  private readonly ids = new Map<Key, Set<string> | 'all'>()

  note(key: Key, before: unknown, now: unknown): void {
    const known = this.ids.get(key) ?? new Set()
    const [was, is] = [entriesOf(before), entriesOf(now)]
    if (known === 'all' || !was || !is || Array.isArray(before) !== Array.isArray(now)) {
      this.ids.set(key, 'all')
      return
    }
    for (const id of Object.keys({ ...was, ...is })) if (was[id] !== is[id]) known.add(id)
    this.ids.set(key, known)
  }

  /** The changes since the last call, of the values that changed only in part. */
  take(values: { readonly [K in Key]?: unknown }): { [K in Key]?: EntryChange } {
    const changes: { [K in Key]?: EntryChange } = {}
    for (const [key, ids] of this.ids) {
      const value = values[key]
      const entries = entriesOf(value)
      if (ids === 'all' || !entries) continue
      const isThere = (id: string) => Object.hasOwn(entries, id)
      const changed = [...ids]
      const set = Object.fromEntries(changed.filter(isThere).map((id) => [id, entries[id]]))
      changes[key] = Array.isArray(value)
        ? { set, removed: [], order: value.map(({ id }) => id) }
        : { set, removed: changed.filter((id) => !isThere(id)) }
    }
    this.ids.clear()
    return changes
  }
}

/** The records of a value by their ids, or nothing where it holds anything else. */
function entriesOf(value: unknown): Entries | undefined {
  if (!Array.isArray(value)) return isRecord(value) ? value : undefined
  const entries = value.flatMap((row) => (isRecord(row) && typeof row.id === 'string' ? [[row.id, row]] : []))
  const byId: Entries = Object.fromEntries(entries)
  return Object.keys(byId).length === value.length ? byId : undefined
}

function isRecord(value: unknown): value is Entries {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype
}
