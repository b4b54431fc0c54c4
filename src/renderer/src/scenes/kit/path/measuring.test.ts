/*
 * Checks what paths measure: parts cut by share of length, bounding rectangles, and the rounding
 * of path data. Most results are compared as path data or rectangles, with the circle compared by
 * closeness because its length and points are not exact.
 */
import { describe, expect, test } from 'vitest'
import { CGRect } from '../CGRect'
import { Path } from '../Path'

const square = Path.rect(new CGRect(0, 0, 10, 10))
const at = (x: number, y: number) => ({ x, y })

describe('trimming', () => {
  // The square is 40 around, so 0.1 to 0.2 runs from 4 to 8 on its first side. Limits outside 0 to
  // 1 are cut to them, and a reversed, empty or NaN range leaves nothing.
  test.each([
    [0.25, 0.75, 'M 10 0 L 10 10 L 0 10'],
    [0.5, 1, 'M 10 10 L 0 10 L 0 0'],
    [0.1, 0.2, 'M 4 0 L 8 0'],
    [-1, 2, square.svgPathData],
    [0.6, 0.4, ''],
    [0.5, 0.5, ''],
    [Number.NaN, 1, ''],
  ])('a square from %f to %f of its length', (from, to, expected) => {
    expect(square.trimmedPath(from, to).svgPathData).toBe(expected)
  })

  test('a second subpath keeps its own start', () => {
    // The two lines make 20 in all, so the part runs from 5 to 15. The second starts where the
    // first ends and still gets its own move.
    const path = Path.build((path) => {
      path.addLines([at(0, 0), at(10, 0)])
      path.addLines([at(10, 0), at(10, 10)])
    })
    expect(path.trimmedPath(0.25, 0.75).svgPathData).toBe('M 5 0 L 10 0 M 10 0 L 10 5')
  })

  test('curves stay curves and keep to their line', () => {
    const circle = Path.ellipseIn(new CGRect(-5, -5, 10, 10))
    const eighth = circle.trimmedPath(0.125, 0.25)
    expect(eighth.elements.map(({ kind }) => kind)).toEqual(['move', 'curve'])
    expect(eighth.length).toBeCloseTo((10 * Math.PI) / 8, 1)
    // A quarter of the way round from (5, 0) ends at (0, 5), as y grows downward.
    expect(eighth.currentPoint!.x).toBeCloseTo(0)
    expect(eighth.currentPoint!.y).toBeCloseTo(5)

    const arch = Path.build((path) => {
      path.move(at(0, 0))
      path.addQuadCurve(at(10, 0), at(5, 10))
    })
    // The arch is symmetric, so half its length is also its middle, (5, 5).
    expect(arch.trimmedPath(0.5, 1).svgPathData).toBe('M 5 5 Q 7.5 5 10 0')
  })

  test('a lone point has no part', () => {
    const point = Path.build((path) => path.move(at(3, 4)))
    // With no length to share out, only the full range gives the point back.
    expect(point.trimmedPath(0, 0.9).isEmpty).toBe(true)
    expect(point.trimmedPath(0, 1).svgPathData).toBe('M 3 4')
  })
})

describe('bounds', () => {
  const line = Path.build((path) => path.addLines([at(0, 0), at(10, 0)]))

  test.each([
    ['of a lone point', Path.build((path) => path.move(at(3, 4))), new CGRect(3, 4, 0, 0)],
    [
      'of an arch, not of its control',
      Path.build((path) => {
        path.move(at(0, 0))
        path.addQuadCurve(at(10, 0), at(5, 10))
      }),
      new CGRect(0, 0, 10, 5),
    ],
    [
      'of a curve that turns back',
      Path.build((path) => {
        // Both controls are at x 8, but halfway the curve reaches only 3/8 × 8 + 3/8 × 8 = 6.
        path.move(at(0, 0))
        path.addCurve(at(0, 8), at(8, 0), at(8, 8))
      }),
      new CGRect(0, 0, 6, 8),
    ],
    ['of a stroke', line.strokedPath({}), new CGRect(-0.5, -0.5, 11, 1)],
    [
      'of what was cut out of',
      square.subtracting(Path.rect(new CGRect(-5, -5, 50, 50))),
      square.boundingRect,
    ],
    ['of what two share', square.intersection(square.offsetBy(6, 7)), new CGRect(6, 7, 4, 3)],
  ])('%s', (_, path, expected) => {
    expect(path.boundingRect).toEqual(expected)
  })

  test('of nothing are no rectangle', () => {
    const point = Path.build((path) => path.move(at(3, 4)))
    // In turn: no elements, a stroke whose source has no length, and two squares that lie apart.
    const nothings = [new Path(), point.strokedPath({}), square.intersection(square.offsetBy(20, 0))]
    expect(nothings.map(({ boundingRect }) => boundingRect.isNull)).toEqual([true, true, true])
  })
})

test('path data rounds to a thousandth and knows no negative zero', () => {
  expect(Path.build((path) => path.addLines([at(1.23456, 2), at(-0.0004, 10)])).svgPathData).toBe(
    'M 1.235 2 L 0 10',
  )
})
