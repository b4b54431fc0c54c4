/*
 * Checks that rectangles with a negative extent, a zero extent or no place at all go on making
 * sense when moved, inset, joined and intersected.
 */
import { expect, test } from 'vitest'
import { CGRect } from './CGRect'

const rect = (x: number, y: number, width: number, height: number) => new CGRect(x, y, width, height)

test('a rectangle that runs the other way covers the same area', () => {
  const backward = rect(10, 10, -4, 6)
  expect(backward).toMatchObject({ minX: 6, midX: 8, maxX: 10, width: 4, size: { width: -4, height: 6 } })
  expect(backward.standardized).toEqual(rect(6, 10, 4, 6))
  expect(backward.offsetBy(1, 1)).toEqual(rect(11, 11, -4, 6))
  // The inset starts from the standardized area, 6 to 10 across, so 1 off each side leaves 7 to 9.
  expect(backward.insetBy(1, 1)).toEqual(rect(7, 11, 2, 4))
})

test('what is left of a rectangle may be flat or nothing at all', () => {
  const small = rect(0, 0, 4, 4)
  expect(small.insetBy(2, 0)).toMatchObject({ isEmpty: true, isNull: false, width: 0 })
  // A width of 4 - 2 · 3 = -2 gives the shared null instance, hence the check by identity.
  expect(small.insetBy(3, 0)).toBe(CGRect.null)
  expect(CGRect.null.insetBy(-5, -5).offsetBy(1, 1).isNull).toBe(true)
})

test('rectangles that touch meet in a line, which is no shared area', () => {
  const square = rect(0, 0, 2, 2)
  expect(square.intersection(rect(2, 0, 2, 2))).toEqual(rect(2, 0, 0, 2))
  expect(square.intersects(rect(2, 0, 2, 2))).toBe(false)
  // Runs from 3 back to 1, so the two share the unit square from (1, 1) to (2, 2).
  expect(square.intersects(rect(3, 1, -2, 2))).toBe(true)
  expect(square.intersection(rect(3, 0, 1, 1)).isNull).toBe(true)
  expect(square.union(rect(5, 5, -1, 1))).toEqual(rect(0, 0, 5, 6))
  expect(CGRect.null.union(square)).toBe(square)
  expect([square.contains({ x: 0, y: 0 }), square.contains({ x: 2, y: 1 })]).toEqual([true, false])
})
