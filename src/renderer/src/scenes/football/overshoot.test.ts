/*
 * Checks that `overshoot` holds its end values outside 0 to 1 and peaks near 0.58.
 */
import { expect, test } from 'vitest'
import { overshoot } from './overshoot'

test('an overshoot starts from nothing, goes a tenth too far and ends in its place', () => {
  expect([-1, 0, 1, 2].map(overshoot)).toEqual([0, 0, 1, 1])
  expect(overshoot(0.58)).toBeCloseTo(1.1, 3)
})
