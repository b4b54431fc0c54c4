/*
 * Builds the next whole snapshot from the held one and either a whole snapshot or a change, going
 * by versions and never comparing contents. Entry changes are first laid over the held state
 * values, so that each state key then faces the same choice between old and new. State keys are
 * looked up in `versions` under the prefix `state.`, other sections by their bare names. `since`
 * is dropped unread, so the caller must see to it that a change fits what is held.
 */
import type { AppSnapshot, EntryChange, SnapshotChange } from '../../../../shared/AppSnapshot'
import { deepFreeze } from './deepFreeze'

type Values = Readonly<Record<string, unknown>>
type Row = { readonly id: string }

/**
 * The next snapshot, with every section and state value that kept its version still the same object. What `next`
 * leaves out stays as it was, or is gone if its version rose.
 */
export function mergeSnapshot(
  previous: AppSnapshot | undefined,
  next: AppSnapshot | SnapshotChange,
  freeze: boolean,
): AppSnapshot {
  const { revision, versions } = next
  const known = previous?.versions ?? {}
  // Without the `hasOwn` check, a path missing from both version tables would compare undefined
  // with undefined and pass for unchanged.
  const isUnchanged = (path: string) => Object.hasOwn(known, path) && known[path] === versions[path]
  const fresh = <T>(value: T): T => (freeze ? deepFreeze(value) : value)
  const closed = <T>(record: T): T => (freeze ? Object.freeze(record) : record)

  const merged = (before: Values, now: Values, prefix = ''): Values => {
    // Keys of both sides count: one that only `before` has, with a new version, becomes undefined
    // here and is filtered out below.
    const keys = Object.keys({ ...before, ...now })
    if (keys.every((key) => isUnchanged(prefix + key))) return before
    const values = keys.map(
      (key) => [key, isUnchanged(prefix + key) ? before[key] : fresh(now[key])] as const,
    )
    return closed(Object.fromEntries(values.filter(([, value]) => value !== undefined)))
  }

  const before: Values = previous?.state ?? {}
  const state = merged(before, { ...next.state, ...changedInPart(before, next) }, 'state.')
  const sections = merged(sectionsOf(previous), sectionsOf(next))
  return closed({ ...sections, state, revision, versions: fresh(versions) } as AppSnapshot)
}

function sectionsOf(snapshot: AppSnapshot | SnapshotChange | undefined): Values {
  const { revision, versions, state, since, entries, ...sections } = {
    ...snapshot,
  } as Partial<SnapshotChange>
  return sections
}

function changedInPart(before: Values, next: AppSnapshot | SnapshotChange): Values {
  const changes: Readonly<Record<string, EntryChange>> = 'entries' in next ? next.entries : {}
  return Object.fromEntries(
    Object.entries(changes).map(([key, { set, removed, order }]) => {
      if (order) return [key, inOrder(order, before[key] as readonly Row[], set)]
      const entries: Record<string, unknown> = { ...(before[key] as Values), ...set }
      // Removal comes after `set`, so an id named in both ends up gone.
      for (const id of removed) delete entries[id]
      return [key, entries]
    }),
  )
}

function inOrder(order: readonly string[], before: readonly Row[], set: Values): unknown[] {
  const known = new Map(before.map((row) => [row.id, row]))
  // With rows a and b held, `order` b, a and a new a in `set`, this gives the held b, then the new
  // a.
  return order.map((id) => (Object.hasOwn(set, id) ? set[id] : known.get(id)))
}
