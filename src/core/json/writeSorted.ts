/** JSON text that is there already. `writeSorted` takes it as it is. */
export class WrittenJSON {
  constructor(readonly text: string) {}

  toJSON(): unknown {
    return JSON.parse(this.text)
  }
}

/**
 * Compact JSON text with the members of every object in ascending key order, by UTF-16 code units.
 * What stands in order the runtime writes, many times faster. The rest is written here rather than from a sorted
 * copy, since in an object the key "9" always comes before "10".
 */
export function writeSorted(value: unknown): string {
  if (isInOrder(value)) return JSON.stringify(value) ?? 'null'
  if (value instanceof WrittenJSON) return value.text
  if (Array.isArray(value)) return `[${value.map(writeSorted).join(',')}]`
  const object = value as Record<string, unknown>
  const members: string[] = []
  for (const key of Object.keys(object).sort()) {
    const member = object[key]
    if (member !== undefined) members.push(`${JSON.stringify(key)}:${writeSorted(member)}`)
  }
  return `{${members.join(',')}}`
}

function isInOrder(value: unknown): boolean {
  if (typeof value !== 'object' || value === null) return true
  if (value instanceof WrittenJSON) return false
  if (Array.isArray(value)) return value.every(isInOrder)
  let last = ''
  for (const key in value) {
    if (key < last) return false
    const member = (value as Record<string, unknown>)[key]
    if (typeof member === 'object' && !isInOrder(member)) return false
    last = key
  }
  return true
}
