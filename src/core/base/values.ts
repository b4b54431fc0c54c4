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
  if (typeof value === 'bigint') return { bigint: value.toString() }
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

/**
 * Whether two stored values are equal. The order of members and of a set's elements doesn't matter.
 * Answers as their canonical forms would, which are too slow to build for every copy of a match.
 */
export function sameValue(a: unknown, b: unknown): boolean {
  if (a === b) return true
  if (Array.isArray(a) && Array.isArray(b)) {
    return a.length === b.length && a.every((element, i) => sameValue(element, b[i]))
  }
  if (isRecord(a) && isRecord(b)) return sameMembers(a, b)
  if (a instanceof Set && b instanceof Set && a.size === b.size) {
    if ([...a].every((element) => b.has(element))) return true
  }
  return canonicalText(a) === canonicalText(b)
}

/** Whether two lists or two records hold the very same values, which are not looked into. */
export function holdsSame<T extends object>(a: T, b: T): boolean {
  const keys = Object.keys(a) as (keyof T)[]
  return keys.length === Object.keys(b).length && keys.every((key) => a[key] === b[key])
}

type AnyRecord = Readonly<Record<string, unknown>>

function sameMembers(a: AnyRecord, b: AnyRecord): boolean {
  let others = 0
  for (const key of Object.keys(b)) if (b[key] !== undefined) others += 1
  for (const key of Object.keys(a)) {
    const value = a[key]
    if (value === undefined) continue
    const other = b[key]
    if (other === undefined || !sameValue(value, other)) return false
    others -= 1
  }
  return others === 0
}

function isRecord(value: unknown): value is AnyRecord {
  return (
    typeof value === 'object' &&
    value !== null &&
    !Array.isArray(value) &&
    !(value instanceof Set || value instanceof Map)
  )
}
