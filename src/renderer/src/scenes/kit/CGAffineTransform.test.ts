/*
 * Pins down the order in which transforms combine, the direction of turning, and the inverse.
 */
import { expect, test } from 'vitest'
import { CGAffineTransform } from './CGAffineTransform'

const { identity, rotation, scale, translation } = CGAffineTransform

// `concatenating` applies the receiver first: (1 + 5) × 2 = 12. The chained forms act within the
// coordinates already set, so the later scale meets the point first: 1 × 2 + 5 = 7.
test.each([
  ['moved, then scaled', translation(5, 0).concatenating(scale(2, 2)), 12, 0],
  ['scaled, then moved', scale(2, 2).concatenating(translation(5, 0)), 7, 0],
  ['scaled within moved coordinates', identity.translatedBy(5, 0).scaledBy(2, 2), 7, 0],
  ['a quarter turn is clockwise on the screen', rotation(Math.PI / 2), 0, 1],
  ['turned within moved coordinates', translation(5, 0).rotated(Math.PI / 2), 5, 1],
])('(1, 0) %s', (_, transform, x, y) => {
  const point = transform.apply({ x: 1, y: 0 })
  expect(point.x).toBeCloseTo(x)
  expect(point.y).toBeCloseTo(y)
  const back = transform.inverted().apply(point)
  expect(back.x).toBeCloseTo(1)
  expect(back.y).toBeCloseTo(0)
})

test('what flattens the plane has no inverse', () => {
  // Such a transform comes back unchanged instead of throwing.
  expect(scale(0, 1).inverted()).toEqual(scale(0, 1))
})
