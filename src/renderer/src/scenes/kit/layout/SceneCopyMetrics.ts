import { type FontStyle, ScorebugFont, Typography } from '../../../../../core/theme/Typography'

/** The sizes of a scene's words and of the block beside them, in points. */
export const SceneCopyMetrics = {
  blockHeight: 26,
  blockPadding: 8,
  crest: 16,
  crestGap: 5,
  codeSize: 13,
  wordSize: 32,
  /** Between block and word. */
  wordGap: 9,
  wordMinimumScale: 0.55,
  /** How much wider each space of the word is, as a part of the word's size. */
  wordSpace: 0.2,
  lineSize: 12,
  lineGap: 4,
  /** A line that is still too long is cut. */
  lineMinimumScale: 0.75,
}

const { codeSize, wordSize, lineSize } = SceneCopyMetrics

export const wordFont = Typography.score(wordSize)
export const codeFont: FontStyle = {
  family: ScorebugFont.expandedExtraBoldName,
  size: codeSize,
  tabularDigits: false,
}
export const lineFont: FontStyle = {
  family: 'system',
  size: lineSize,
  weight: 'regular',
  tabularDigits: false,
}
