const offsetBasis = 14695981039346656037n
const prime = 1099511628211n
const encoder = new TextEncoder()

/** What is derived from an id must come out the same in every run and every process. */
export const StableHash = {
  /** The 64-bit FNV-1a hash of the text's UTF-8 bytes. */
  fnv1a64(text: string): bigint {
    let hash = offsetBasis
    for (const byte of encoder.encode(text)) hash = BigInt.asUintN(64, (hash ^ BigInt(byte)) * prime)
    return hash
  },
}
