const bits = BigInt.asUintN

/**
 * A number from 0 up to 1 that is as good as random, and always the same for the same three. The salt says which
 * quantity is drawn, the index whose.
 */
export function unit(seed: bigint, index: number, salt: number): number {
  // SplitMix64's finaliser.
  let z = bits(64, seed + BigInt(index) * 0x9e3779b97f4a7c15n + BigInt(salt) * 0xd1b54a32d192ed03n)
  z = bits(64, (z ^ (z >> 30n)) * 0xbf58476d1ce4e5b9n)
  z = bits(64, (z ^ (z >> 27n)) * 0x94d049bb133111ebn)
  return Number((z ^ (z >> 31n)) >> 11n) / 2 ** 53
}
