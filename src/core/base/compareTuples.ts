export type Tuple = readonly (number | string)[]

/** Lexicographic order: negative, zero or positive. Texts compare by UTF-16 code units. */
export function compareTuples(lhs: Tuple, rhs: Tuple): number {
  const shared = Math.min(lhs.length, rhs.length)
  for (let i = 0; i < shared; i++) {
    const a = lhs[i]!
    const b = rhs[i]!
    if (a < b) return -1
    if (a > b) return 1
  }
  return lhs.length - rhs.length
}
