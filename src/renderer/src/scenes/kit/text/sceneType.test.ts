/*
 * Pins the line heights and CSS that font styles turn into. Laid-out heights are whole pixels and
 * exact ones are not, so the two are compared side by side.
 */
import { expect, test } from 'vitest'
import { Typography } from '../../../../../core/theme/Typography'
import { cssFont, cssLineHeight, exactLineHeight, systemLineHeight } from './sceneType'

test('lines are as high on every system', () => {
  const { scoreIsland, scoreRow, code, tileName, label, caption } = Typography
  const heights = [scoreIsland, scoreRow, code, tileName, label, caption].map((style) => [
    cssLineHeight(style),
    Number(exactLineHeight(style).toFixed(3)),
  ])
  // Ascender and descender are rounded apart: at size 40 they are 35.12 and 8.4, giving 35 + 8 =
  // 43, though 43.52 would round to 44.
  expect(heights).toEqual([
    [43, 43.52],
    [22, 21.76],
    [14, 13.056],
    [24, 23.936],
    [13, 13],
    [14, 14],
  ])
  // Between known sizes the height is interpolated: 9 gives 8 + 5 × 2.4 / 3.4 = 11.529. Past the
  // last it grows in proportion: 33 × 56 / 28 = 66.
  expect([0, 6.6, 9, 12, 17.6, 28, 56].map((size) => Number(systemLineHeight(size).toFixed(3)))).toEqual([
    0, 8, 11.529, 15, 20.6, 33, 66,
  ])
  expect([cssLineHeight(label, 17.6), cssLineHeight(label, 30), cssLineHeight(code, 32)]).toEqual([
    21, 35, 35,
  ])
})

test('a style names its face, with others where that one is missing', () => {
  expect(cssFont(Typography.clock)).toEqual({
    fontFamily: '"Archivo Condensed", "Arial Narrow", sans-serif',
    fontWeight: 700,
    fontSize: '13px',
    fontVariantNumeric: 'tabular-nums',
  })
  expect(cssFont(Typography.label)).toMatchObject({ fontWeight: 600, fontSize: '10px' })
  expect(cssFont({ family: 'system', size: 12.5, tabularDigits: false })).toMatchObject({
    fontWeight: 400,
    fontSize: '12.5px',
  })
})
