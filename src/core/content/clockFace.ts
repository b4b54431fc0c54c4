/** The size of the clock's face, Archivo Condensed Bold, in pixels. */
export const clockFontSize = 13
/** What a character without a width of its own counts. */
export const clockFaceFallbackAdvance = 500

// biome-ignore format: sixteen characters a row, as in a code chart
const printableAscii = [
  122, 253, 342, 467, 360, 676, 511, 190, 348, 348, 369, 495, 205, 240, 205, 266,
  414, 355, 411, 413, 400, 419, 414, 368, 403, 414, 220, 220, 495, 495, 495, 399,
  673, 478, 471, 499, 499, 446, 390, 524, 498, 229, 407, 495, 397, 657, 502, 535,
  463, 535, 489, 443, 445, 490, 460, 684, 477, 479, 455, 328, 266, 328, 495, 346,
  161, 413, 410, 390, 410, 405, 247, 385, 405, 201, 199, 403, 200, 611, 406, 408,
  410, 410, 258, 360, 244, 406, 357, 562, 392, 354, 357, 350, 192, 350, 495,
]

/** How wide each character of the clock's face is, in thousandths of its size. */
export const clockFaceAdvances: ReadonlyMap<string, number> = new Map([
  ...printableAscii.map((advance, index) => [String.fromCodePoint(0x20 + index), advance] as const),
  ['–', 310],
  ['·', 210],
])
