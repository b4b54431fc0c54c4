/** Countries whose names have a hyphen of their own. */
const hyphenated: ReadonlySet<string> = new Set(['Guinea-Bissau', 'Timor-Leste'])

/** "Saudi Arabia" for "Saudi-Arabia", as the service writes it. */
export function countryName(served = ''): string {
  return hyphenated.has(served) ? served : served.replaceAll('-', ' ')
}
