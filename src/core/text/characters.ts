/*
 * What counts as a character differs by purpose: grapheme clusters for what a person sees, code points
 * where the service does the cutting, UTF-16 units for limits on stored and sent text (plain `length`).
 */

const graphemes = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** The characters of a text as a person sees them. */
export function clusters(text: string): string[] {
  return Array.from(graphemes.segment(text), ({ segment }) => segment)
}

export function characterCount(text: string): number {
  return isPlain(text) ? text.length : clusters(text).length
}

export function prefixCharacters(text: string, count: number): string {
  return isPlain(text)
    ? text.slice(0, Math.max(0, count))
    : clusters(text).slice(0, Math.max(0, count)).join('')
}

/** The first code points of a text: cuts no character in half, but may part a letter from its accent. */
export function prefixCodePoints(text: string, count: number): string {
  return [...text].slice(0, count).join('')
}

/** ASCII without line breaks: every unit is one character. */
function isPlain(text: string): boolean {
  return /^[ -~]*$/.test(text)
}
