import { compareTuples, type Tuple } from '../../base/compareTuples'

/** The rows in the order of their keys, each worked out once. Texts order by code units, alike in every locale. */
export function sortedBy<Row>(rows: readonly Row[], key: (row: Row) => Tuple): Row[] {
  return rows
    .map((row) => ({ row, key: key(row) }))
    .sort((a, b) => compareTuples(a.key, b.key))
    .map(({ row }) => row)
}
