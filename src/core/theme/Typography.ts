/** PostScript names of the installed faces, which set scores, codes, clocks and names on the plate. */
export const ScorebugFont = {
  condensedBlackName: 'ArchivoCondensed-Black',
  condensedBoldName: 'ArchivoCondensed-Bold',
  expandedExtraBoldName: 'ArchivoExpanded-ExtraBold',
  expandedBlackName: 'ArchivoExpanded-Black',
  boldName: 'Archivo-Bold',
} as const

export interface FontStyle {
  /** A face of `ScorebugFont`, or "system" for the system's own. */
  family: (typeof ScorebugFont)[keyof typeof ScorebugFont] | 'system'
  /** In points. */
  size: number
  /** Of the system's face only; the others have one weight each. */
  weight?: 'semibold' | 'regular'
  /** Digits of equal width, so that changing numbers don't shift. */
  tabularDigits: boolean
}

const tileNameSize = 22

const face = (name: keyof typeof ScorebugFont, size: number, tabularDigits: boolean): FontStyle => ({
  family: ScorebugFont[name],
  size,
  tabularDigits,
})
const system = (weight: 'semibold' | 'regular', size: number, tabularDigits = false): FontStyle => ({
  family: 'system',
  size,
  weight,
  tabularDigits,
})
const score = (size: number): FontStyle => face('condensedBlackName', size, true)

/** The type scale. */
export const Typography = {
  score,
  scoreCard: score(44),
  scoreHero: score(56),
  scoreRow: score(20),
  scoreIsland: score(40),
  wing: score(18),
  code: face('expandedExtraBoldName', 12, false),
  clock: face('condensedBoldName', 13, true),
  countdown: score(28),
  rank: face('condensedBoldName', 13, true),
  teamName: face('boldName', 17, false),
  rowName: face('boldName', 15, false),
  tileName: face('expandedBlackName', tileNameSize, false),
  hud: face('condensedBoldName', 11, true),
  label: system('semibold', 10),
  sectionLabel: system('semibold', 12),
  body: system('regular', 13),
  caption: system('regular', 11),
  captionDigits: system('regular', 11, true),

  /** The full size against which a sport tile's name is fitted. */
  tileNameSize,
  /** Letter spacing of the scenes' labels, in points. */
  labelTracking: 1.4,
}
