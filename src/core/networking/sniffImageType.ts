/**
 * Tells an image's type from its content: fixed signatures at fixed offsets first, then, for SVG,
 * which has none, a pattern over the opening text.
 */
const svg = /^(?:<\?xml[^>]*\?>\s*)?(?:<!--[\s\S]*-->\s*)?(?:<!doctype\s+svg[^>]*>\s*)?<svg[\s>]/i

/** The image type that the first bytes show, whatever the server calls it. */
export function sniffImageType(data: Uint8Array): string | undefined {
  // Past the end of the data a byte is undefined and equals no code, so short or empty input
  // matches no signature.
  const holds = (at: number, bytes: string) =>
    Array.from(bytes).every((byte, offset) => data[at + offset] === byte.charCodeAt(0))

  if (holds(0, '\x89PNG')) return 'image/png'
  if (holds(0, '\xff\xd8\xff')) return 'image/jpeg'
  if (holds(0, 'GIF8')) return 'image/gif'
  if (holds(0, 'RIFF') && holds(8, 'WEBP')) return 'image/webp'
  if (holds(4, 'ftyp') && (holds(8, 'avif') || holds(8, 'avis'))) return 'image/avif'
  if (holds(0, 'BM')) return 'image/bmp'
  const opening = new TextDecoder().decode(data.subarray(0, 512)).trimStart()
  return svg.test(opening) ? 'image/svg+xml' : undefined
}
