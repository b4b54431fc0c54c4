/** The 24-bit number of "#RGB", "#RRGGBB" or "#AARRGGBB"; what shows through is left out. */
export function colourOf(text: string): number {
  const digits = text.replace('#', '')
  const full = digits.length < 6 ? [...digits].map((digit) => digit + digit).join('') : digits
  return Number.parseInt(full.slice(-6), 16) || 0
}
