import type { Field, JsonObject } from './codec'

type Fields = readonly (readonly [key: string, field: Field<unknown>])[]

/** How the members of a record are read and written. */
export interface FieldTable {
  /** In the order in which they are declared. */
  readonly fields: ReadonlyMap<string, Field<unknown>>
  /** What must be read even where the object has no such member. */
  readonly certain: Fields
  /** In the order in which a record is written. */
  readonly sorted: Fields
}

export function fieldTable(spec: Readonly<Record<string, Field<unknown>>>): FieldTable {
  const fields = Object.entries(spec)
  return {
    fields: new Map(fields),
    certain: fields.filter(([, field]) => !field.mayLack),
    sorted: fields.toSorted(([a], [b]) => (a < b ? -1 : 1)),
  }
}

export function readRecord(object: JsonObject, table: FieldTable): object {
  try {
    return readMembers(object, table)
  } catch (error) {
    // A failure names the first bad field that is declared, in whatever order the members came.
    for (const [key, field] of table.fields) field.read(object, key)
    throw error
  }
}

/**
 * Walks over the members that are there, far fewer than there may be. Most parts of an answer hold exactly what is
 * declared: they are kept as they are, which is safe because records are never changed in place.
 */
function readMembers(object: JsonObject, { fields, certain }: FieldTable): object {
  let record: Record<string, unknown> | undefined
  for (const key in object) {
    const raw = object[key]
    const value = raw === null || raw === undefined ? undefined : fields.get(key)?.value?.(raw)
    if (value === undefined || value !== raw) record ??= membersBefore(key, object)
    if (record && value !== undefined) record[key] = value
  }
  for (const [key, field] of certain) {
    if (Object.hasOwn(record ?? object, key)) continue
    const value = field.read(object, key)
    record ??= { ...object }
    if (value !== undefined) record[key] = value
  }
  return record ?? object
}

function membersBefore(end: string, object: JsonObject): Record<string, unknown> {
  const members: Record<string, unknown> = {}
  for (const key in object) {
    if (key === end) break
    members[key] = object[key]
  }
  return members
}
