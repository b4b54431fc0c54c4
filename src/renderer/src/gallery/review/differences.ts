import { lookUp } from '../../../../core/base/lookUp'

/** A value as plain JSON data, so that two of them can be compared. */
export function plain(value: unknown): unknown {
  if (typeof value === 'bigint') return value.toString()
  if (value instanceof Set) return Array.from(value, plain).sort()
  if (Array.isArray(value)) return value.map(plain)
  if (!isObject(value)) return value
  const members = Object.entries(value).filter(([, member]) => member !== undefined)
  return Object.fromEntries(members.map(([name, member]) => [name, plain(member)]))
}

/** Adds a line for every place at which two plain values differ. */
export function differences(a: unknown, b: unknown, path: string, lines: string[]): void {
  if (typeof a === 'number' && typeof b === 'number') {
    if (Math.abs(a - b) > 1e-9) lines.push(`${path}: ${a} / ${b}`)
  } else if (isObject(a) && isObject(b)) {
    const names = new Set([...Object.keys(a), ...Object.keys(b)])
    for (const name of [...names].sort()) {
      differences(lookUp(a, name), lookUp(b, name), `${path}.${name}`, lines)
    }
  } else if (a !== b) {
    lines.push(`${path}: ${textOf(a)} / ${textOf(b)}`)
  }
}

function textOf(value: unknown): string {
  return JSON.stringify(value) ?? 'absent'
}

/** A list too, whose names are its indexes. */
function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null
}
