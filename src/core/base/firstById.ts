interface Named {
  readonly id: string
}

const indexes = new WeakMap<readonly Named[], ReadonlyMap<string, Named>>()

/** The rows of a list by their id, the first of each. A list is indexed once, since none is changed in place. */
export function firstById<Row extends Named>(rows: readonly Row[]): ReadonlyMap<string, Row> {
  let index = indexes.get(rows)
  if (!index) {
    index = new Map(rows.toReversed().map((row) => [row.id, row]))
    indexes.set(rows, index)
  }
  return index as ReadonlyMap<string, Row>
}
