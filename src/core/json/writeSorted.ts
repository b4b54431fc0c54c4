/**
 * Compact JSON text with the members of every object in ascending key order, by UTF-16 code units.
 * Written here rather than by sorting a copy: the runtime's own writer puts the key "9" before "10".
 */
export function writeSorted(value: unknown): string {
  if (value === null || value === undefined) return 'null'
  if (Array.isArray(value)) return `[${value.map(writeSorted).join(',')}]`
  // Numbers and texts have one standard form, which the runtime writes.
  if (typeof value !== 'object') return JSON.stringify(value)
  const object = value as Record<string, unknown>
  let text = '{'
  for (const key of Object.keys(object).sort()) {
    const member = object[key]
    if (member === undefined) continue
    if (text.length > 1) text += ','
    text += `${JSON.stringify(key)}:${writeSorted(member)}`
  }
  return `${text}}`
}
