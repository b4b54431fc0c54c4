/*
 * Tries the rounding to whole device pixels, alone and inside an area.
 */
import { expect, test } from 'vitest'
import type { Rectangle } from '../windows/rectangles'
import { alignToDevicePixels, onDevicePixel } from './devicePixels'

const rect = (x: number, y: number, width: number, height: number): Rectangle => ({ x, y, width, height })

test.each([
  [301, 1.5, 300],
  [300, 1.5, 300],
  [102, 1.25, 100],
  [105, 1.1, 105],
  [10.5, 0, 11],
  [10.4, Number.NaN, 10],
])('%d at a scaling of %d goes to %i', (value, scale, place) => {
  expect(onDevicePixel(value, scale)).toBe(place)
})

test('a place stays inside its area when it is aligned', () => {
  // At 1.5, 1 would go to 0, outside the area, so the search turns inward: 2 * 1.5 = 3 is whole.
  expect(alignToDevicePixels(rect(1, 10, 300, 56), 1.5, rect(1, 0, 1000, 1000))).toEqual(rect(2, 10, 300, 56))
  // First clamped to 701, then 700 * 1.5 = 1050 is whole.
  expect(alignToDevicePixels(rect(2000, 10, 300, 56), 1.5, rect(0, 0, 1001, 1000)).x).toBe(700)
})
