/** A number as the service writes it into a text: a sign perhaps, digits and nothing else, within 64 bits. */
export function wholeNumber(text: string): bigint | undefined {
  if (!/^[+-]?\d+$/.test(text)) return undefined
  const value = BigInt(text)
  return BigInt.asIntN(64, value) === value ? value : undefined
}
