/** A copy of a record without the members that have no value, so that it equals the same record read back. */
export function withoutUndefined<T extends object>(record: T): T {
  return Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined)) as T
}

/** A deep copy of stored data: an edit of the copy never reaches the value or anything that holds it. */
export function copyOf<T>(value: T): T {
  return copy(value) as T
}

function copy(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(copy)
  if (value instanceof Set) return new Set(Array.from(value, copy))
  if (value instanceof Map) return new Map(Array.from(value, ([key, entry]) => [copy(key), copy(entry)]))
  const copied: Record<string, unknown> = Object.create(Object.getPrototypeOf(value))
  for (const key of Object.keys(value)) copied[key] = copy((value as Record<string, unknown>)[key])
  return copied
}

/** One form for equal values: members sorted, those without a value left out, sets and maps as sorted lists. */
export function canonical(value: unknown): unknown {
  if (typeof value !== 'object' || value === null) return value ?? null
  if (Array.isArray(value)) return value.map(canonical)
  if (value instanceof Set) return { set: Array.from(value, canonicalText).sort() }
  if (value instanceof Map) return { map: Array.from(value, canonicalText).sort() }
  const members = Object.entries(value).filter(([, member]) => member !== undefined)
  return Object.fromEntries(members.sort(([a], [b]) => (a < b ? -1 : 1)).map(([k, v]) => [k, canonical(v)]))
}

function canonicalText(value: unknown): string {
  return JSON.stringify(canonical(value))
}

/** Whether two stored values are equal. The order of members and of a set's elements doesn't matter. */
export function sameValue(a: unknown, b: unknown): boolean {
  return a === b || canonicalText(a) === canonicalText(b)
}
