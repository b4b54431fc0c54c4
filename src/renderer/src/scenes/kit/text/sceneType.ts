import type { CSSProperties } from 'react'
import { roundHalfUp } from '../../../../../core/base/numbers'
import type { FontStyle } from '../../../../../core/theme/Typography'

export const systemFamily = '"Segoe UI Variable Text", "Segoe UI", system-ui, sans-serif'

const condensed = '"Archivo Condensed", "Arial Narrow", sans-serif'
const expanded = '"Archivo Expanded", "Arial Black", sans-serif'

const faces: Partial<Record<FontStyle['family'], readonly [family: string, weight: number]>> = {
  'ArchivoCondensed-Black': [condensed, 900],
  'ArchivoCondensed-Bold': [condensed, 700],
  'ArchivoExpanded-ExtraBold': [expanded, 800],
  'ArchivoExpanded-Black': [expanded, 900],
  'Archivo-Bold': ['Archivo, Arial, sans-serif', 700],
}

/** Of every Archivo face, as parts of the font's size. */
export const archivoMetrics = { ascender: 0.878, descender: 0.21 }

/** The system face's line heights by size, in points. They are fixed, so that boxes are as high on every system. */
const systemLineHeights = [
  [0, 0],
  [6.6, 8],
  [10, 13],
  [11, 14],
  [12, 15],
  [13, 16],
  [18, 21],
  [20, 24],
  [26, 30],
  [28, 33],
] as const

/** A text style as the page sets it. The line's height is `cssLineHeight`. */
export function cssFont({ family, weight, size, tabularDigits }: FontStyle): CSSProperties {
  const [fontFamily, fontWeight] = faces[family] ?? [systemFamily, weight === 'semibold' ? 600 : 400]
  const digits = tabularDigits ? { fontVariantNumeric: 'tabular-nums' } : {}
  return { fontFamily, fontWeight, fontSize: `${size}px`, ...digits }
}

/** The height of a line in points, against which a text is shrunk. */
export function exactLineHeight(style: FontStyle, size = style.size): number {
  if (style.family === 'system') return systemLineHeight(size)
  return size * (archivoMetrics.ascender + archivoMetrics.descender)
}

/** The height of a line as it is laid out, in whole pixels. */
export function cssLineHeight(style: FontStyle, size = style.size): number {
  if (style.family === 'system') return roundHalfUp(systemLineHeight(size))
  return roundHalfUp(archivoMetrics.ascender * size) + roundHalfUp(archivoMetrics.descender * size)
}

export function systemLineHeight(size: number): number {
  const next = systemLineHeights.findIndex(([known], index) => index > 0 && known >= size)
  const [lastSize, lastHeight] = systemLineHeights.at(-1)!
  if (next < 0) return (lastHeight * size) / lastSize
  const [from, low] = systemLineHeights[next - 1]!
  const [to, high] = systemLineHeights[next]!
  return low + ((high - low) * (size - from)) / (to - from)
}
