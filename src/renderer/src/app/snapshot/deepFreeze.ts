/** Freezes a value throughout, sets and maps included, so that a page's slip shows at once. */
export function deepFreeze<T>(value: T): T {
  freeze(value, new Set())
  return value
}

function freeze(value: unknown, seen: Set<object>): void {
  // What is frozen was frozen here, and throughout.
  if (typeof value !== 'object' || value === null || seen.has(value) || Object.isFrozen(value)) return
  seen.add(value)
  if (value instanceof Set) {
    for (const member of value) freeze(member, seen)
    Object.assign(value, { add: refuse, delete: refuse, clear: refuse })
  } else if (value instanceof Map) {
    for (const [key, entry] of value) {
      freeze(key, seen)
      freeze(entry, seen)
    }
    Object.assign(value, { set: refuse, delete: refuse, clear: refuse })
  } else {
    for (const member of Object.values(value)) freeze(member, seen)
  }
  Object.freeze(value)
}

function refuse(): never {
  throw new TypeError('A window never changes state: call the remote API (src/main/api/) instead.')
}
