/** The nearest whole number, halves up: 2.5 gives 3 and -2.5 gives -2. */
export function roundHalfUp(value: number): number {
  return Math.round(value) + 0 // never -0
}

/** The nearest whole number, halves away from zero: 2.5 gives 3 and -2.5 gives -3. */
export function roundHalfAwayFromZero(value: number): number {
  return Math.sign(value) * Math.round(Math.abs(value)) + 0
}

/** A number as the service writes it into a text: a sign perhaps, digits and nothing else, within 64 bits. */
export function wholeNumber(text: string): bigint | undefined {
  if (!/^[+-]?\d+$/.test(text)) return undefined
  const value = BigInt(text)
  return BigInt.asIntN(64, value) === value ? value : undefined
}

export function parseInt10(text: string): number | undefined {
  return /^[+-]?\d+$/.test(text) ? Number(text) + 0 : undefined
}

/** A plain decimal number without a sign or an exponent. */
export function parseDouble(text: string): number | undefined {
  return /^(\d+(\.\d*)?|\.\d+)$/.test(text) ? Number(text) : undefined
}
