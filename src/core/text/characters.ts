/*
 * What counts as a character differs by purpose: grapheme clusters for what a person sees, code points
 * where the service does the cutting, UTF-16 units for limits on stored and sent text (plain `length`).
 */

const graphemes = new Intl.Segmenter(undefined, { granularity: 'grapheme' })

/** The segmenter copies its whole text at every step, so a long one goes through it piece by piece. */
const pieceLength = 1000

/** The characters of a text as a person sees them, one after another. */
export function* clusters(text: string): Generator<string> {
  let start = 0
  let length = pieceLength
  while (start < text.length) {
    const found = Array.from(graphemes.segment(text.slice(start, start + length)), ({ segment }) => segment)
    // The last may go on past the piece, and so may the one before it where the cut halves a surrogate pair.
    if (start + length < text.length) found.splice(-2)
    length = found.length > 0 ? pieceLength : length * 2
    for (const cluster of found) {
      yield cluster
      start += cluster.length
    }
  }
}

export function characterCount(text: string): number {
  return isPlain(text) ? text.length : [...clusters(text)].length
}

export function prefixCharacters(text: string, count: number): string {
  const kept = Math.max(0, count)
  return isPlain(text) ? text.slice(0, kept) : [...clusters(text)].slice(0, kept).join('')
}

/** The longest start of a text that fits into that many UTF-16 units and cuts no character in half. */
export function prefixWithin(text: string, units: number): string {
  if (text.length <= units) return text
  let end = 0
  for (const { length } of clusters(text)) {
    if (end + length > units) break
    end += length
  }
  return text.slice(0, end)
}

/** The first code points of a text: cuts no character in half, but may part a letter from its accent. */
export function prefixCodePoints(text: string, count: number): string {
  return [...text.slice(0, 2 * count)].slice(0, count).join('')
}

/** ASCII without line breaks: every unit is one character. */
function isPlain(text: string): boolean {
  return /^[ -~]*$/.test(text)
}
