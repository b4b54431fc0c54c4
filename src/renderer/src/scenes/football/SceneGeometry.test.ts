/*
 * Pins the football shapes to exact numbers. Straight ones are compared as SVG path text, so the
 * order of their drawing steps counts too; the rounded ones are compared by their bounding
 * rectangle.
 */
import { expect, test } from 'vitest'
import { CGRect } from '../kit/CGRect'
import { SceneGeometry } from './SceneGeometry'

test('the markings fit the pitch', () => {
  expect(SceneGeometry.pitch(new CGRect(0, 0, 300, 200)).svgPathData).toBe(
    'M 0 0 L 300 0 L 300 200 L 0 200 Z M 150 0 L 150 200' +
      ' M 0 50 L 42 50 L 42 150 L 0 150 Z M 258 50 L 300 50 L 300 150 L 258 150 Z',
  )
  // The radius is 0.15 of the shorter side, 100, so 15 to each side of the middle at (100, 50).
  expect(SceneGeometry.centreCircle(new CGRect(0, 0, 200, 100)).boundingRect).toEqual(
    new CGRect(85, 35, 30, 30),
  )
})

test('a goal stands at its side and opens toward the pitch', () => {
  // The mouth is 0.36 * 50 = 18 high about y = 25, hence 16 to 34; the depth is 0.06 * 100 = 6.
  const rect = new CGRect(0, 0, 100, 50)
  expect(SceneGeometry.goalFrame(rect, 'home').svgPathData).toBe('M 6 16 L 0 16 L 0 34 L 6 34')
  expect(SceneGeometry.goalFrame(rect, 'away').svgPathData).toBe('M 94 16 L 100 16 L 100 34 L 94 34')
})

test.each([
  ['upright', 100, true, [27.5, 0, 45, 60]],
  ['lying', 100, false, [10, 0, 80, 60]],
  ['in a narrow place', 40, false, [0, 15, 40, 30]],
] as const)('a card %s', (_, width, tall, expected) => {
  // Rounded to thousandths, since the aspect of 4 / 3 has no exact floating-point value.
  const { x, y, w, h } = SceneGeometry.card(new CGRect(0, 0, width, 60), tall).boundingRect
  expect([x, y, w, h].map((value) => Math.round(value * 1000) / 1000)).toEqual(expected)
})
