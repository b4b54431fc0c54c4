/**
 * Compares versions of one to three numbers place by place. They are bigints, exact up to this
 * limit; anything larger makes the version unreadable.
 */
const largest = 2n ** 63n - 1n

export const AppVersion = {
  /** Nothing where either version can't be read. "1.2" equals "1.2.0". */
  isOlder(version: string, than: string): boolean | undefined {
    const own = numbersOf(version)
    const other = numbersOf(than)
    if (!own || !other) return undefined
    for (const place of [0, 1, 2]) {
      const [a, b] = [own[place] ?? 0n, other[place] ?? 0n]
      // The first difference decides: 1.2 is older than 1.10, since 2 is less than 10.
      if (a !== b) return a < b
    }
    return false
  },
}

function numbersOf(version: string): bigint[] | undefined {
  if (!/^[0-9]+(\.[0-9]+){0,2}$/.test(version)) return undefined
  const numbers = version.split('.').map(BigInt)
  return numbers.every((number) => number <= largest) ? numbers : undefined
}
