/*
 * Checks paths mostly through the path data they write, which shows the order, the direction and
 * the start of what was added. Arcs are reduced to the points where their pieces end, and regions,
 * which have no path data, are checked by their bounds and by the errors they throw.
 */
import { describe, expect, test } from 'vitest'
import { Angle } from './Angle'
import { CGAffineTransform } from './CGAffineTransform'
import { CGRect } from './CGRect'
import { Path } from './Path'

const center = { x: 0, y: 0 }
const at = (x: number, y: number) => ({ x, y })
const drawn = (body: (path: Path) => void) => Path.build(body).svgPathData

describe('lines and curves', () => {
  test('start a subpath where there is none', () => {
    expect(drawn((path) => path.addLine(at(1, 2)))).toBe('M 1 2')
    // With no current point a curve starts at its first control point, so that point appears
    // twice.
    expect(drawn((path) => path.addQuadCurve(at(3, 4), at(1, 2)))).toBe('M 1 2 Q 1 2 3 4')
    expect(drawn((path) => path.addCurve(at(5, 6), at(1, 2), at(3, 4)))).toBe('M 1 2 C 1 2 3 4 5 6')
    expect(drawn((path) => path.closeSubpath())).toBe('')
  })

  test('go on from the start of a closed subpath', () => {
    const path = Path.build((path) => {
      path.addLines([at(0, 0), at(10, 0)])
      path.closeSubpath()
    })
    // A close has no point of its own, so the current point is that of the last move.
    expect(path.currentPoint).toEqual(at(0, 0))
  })

  test('keep their points when the caller goes on with them', () => {
    const pen = at(1, 1)
    const path = Path.build((path) => path.move(pen))
    // The path holds its own copy of the point, so this must not reach it.
    pen.x = 9
    expect(path.currentPoint).toEqual(at(1, 1))
  })
})

describe('shapes', () => {
  test('run clockwise from where each starts', () => {
    // A width of -4 from 10 covers 6 to 10. Drawing from the smaller edges keeps the direction
    // clockwise.
    expect(Path.rect(new CGRect(10, 10, -4, 6)).svgPathData).toBe('M 6 10 L 10 10 L 10 16 L 6 16 Z')
    expect(Path.ellipseIn(new CGRect(0, 0, 10, 10)).svgPathData).toMatch(/^M 10 5 C 10 7.761 7.761 10 5 10 C/)
  })

  // Each corner extent is held to half its side, so 5 by 5 becomes 3 by 3 on a height of 6. If
  // either extent is 0 or less, the corners are square and the outline starts at the top left
  // instead of halfway down the right edge.
  test.each([
    [
      'as round as the shorter side allows',
      { width: 5, height: 5 },
      'M 20 3 L 20 3 C 20 4.657 18.657 6 17 6',
    ],
    ['wider than high', { width: 10, height: 2 }, 'M 20 3 L 20 4 C 20 5.105 15.523 6 10 6'],
    ['not round at all', { width: 0, height: 3 }, 'M 0 0 L 20 0'],
    ['of a negative size', { width: -1, height: -1 }, 'M 0 0 L 20 0'],
  ])('corners %s', (_, size, start) => {
    const path = Path.roundedRectSize(new CGRect(0, 0, 20, 6), size, 'circular')
    expect(path.svgPathData.startsWith(start)).toBe(true)
  })

  test('a continuous corner leaves its edge early, unless there is no room', () => {
    const rect = new CGRect(0, 0, 40, 20)
    // With a radius of 4 the curve begins 20 - 13.885 = 6.115 before the corner, where a circular
    // one would begin 4 before it.
    expect(Path.roundedRect(rect, 4).svgPathData).toBe(
      'M 40 10 L 40 13.885' +
        ' C 40 15.646 40 16.526 39.7 17.474 C 39.324 18.509 38.509 19.324 37.474 19.7 C 36.526 20 35.646 20 33.885 20' +
        ' L 6.115 20' +
        ' C 4.354 20 3.474 20 2.526 19.7 C 1.491 19.324 0.676 18.509 0.3 17.474 C 0 16.526 0 15.646 0 13.885' +
        ' L 0 6.115' +
        ' C 0 4.354 0 3.474 0.3 2.526 C 0.676 1.491 1.491 0.676 2.526 0.3 C 3.474 0 4.354 0 6.115 0' +
        ' L 33.885 0' +
        ' C 35.646 0 36.526 0 37.474 0.3 C 38.509 0.676 39.324 1.491 39.7 2.526 C 40 3.474 40 4.354 40 6.115' +
        ' Z',
    )
    // Half the height is 10, so the curve can begin no earlier than the middle of the edge.
    expect(Path.roundedRect(rect, 10).svgPathData).toMatch(/^M 40 10 L 40 10 C 40 10.4 40 11.8 /)
  })
})

describe('arcs', () => {
  const arc = (from: number, to: number, clockwise: boolean) =>
    Path.build((path) =>
      path.addArc({
        center,
        radius: 1,
        startAngle: Angle.degrees(from),
        endAngle: Angle.degrees(to),
        clockwise,
      }),
    )
  // Rounding turns the 0.707 of a 45 degree point into 1. Control points are left out.
  const stops = (path: Path) =>
    path.elements.map((element) =>
      element.kind === 'close' ? 'Z' : `${Math.round(element.to.x)},${Math.round(element.to.y)}`,
    )

  // Angles grow clockwise on the screen, yet the flag must be false to follow them: with true, 0
  // to 90 goes the long way round in three quarters. A full turn is closed, except where the end
  // angle lies against the direction asked for; equal angles leave just the starting point.
  test.each([
    [0, 90, false, '1,0 0,1'],
    [0, 90, true, '1,0 0,-1 -1,0 0,1'],
    [0, 360, false, '1,0 0,1 -1,0 0,-1 1,0 Z'],
    [0, 360, true, '1,0 0,-1 -1,0 0,1 1,0 Z'],
    [0, -360, false, '1,0 0,1 -1,0 0,-1 1,0'],
    [45, 45, false, '1,1'],
  ])('from %i to %i degrees, clockwise %s', (from, to, clockwise, expected) => {
    expect(
      stops(arc(from, to, clockwise))
        .join(' ')
        .replaceAll('-0', '0'),
    ).toBe(expected)
  })

  test('turn more than once when asked to, and keep to the circle', () => {
    const path = arc(0, 900, false)
    // 900 degrees are ten quarter turns, each a curve, and the move before them.
    expect(path.elements).toHaveLength(11)
    expect(path.length).toBeCloseTo(5 * Math.PI, 1)
  })

  test('round the corner between two lines', () => {
    const turn = (corner: { x: number; y: number }, to: { x: number; y: number }) =>
      drawn((path) => {
        path.move(center)
        path.addArcTangent(corner, to, 2)
      })
    // At a right angle the arc touches each line one radius from the corner: at 10 - 2 = 8 on the
    // first and at 2 on the second.
    expect(turn(at(10, 0), at(10, 10))).toBe('M 0 0 L 8 0 C 9.105 0 10 0.895 10 2')
    expect(turn(at(10, 0), at(10, -10))).toBe('M 0 0 L 8 0 C 9.105 0 10 -0.895 10 -2')
    // Points in one straight line leave no corner to round, so a plain line to the first of them
    // remains.
    expect(turn(at(10, 0), at(20, 0))).toBe('M 0 0 L 10 0')
  })
})

describe('regions', () => {
  const line = Path.build((path) => path.addLines([at(0, 0), at(10, 0)]))
  const band = line.strokedPath({ lineWidth: 4 })

  test('are what they were made of, however that goes on', () => {
    // A copy, because the line added below would otherwise lengthen the path that the other tests
    // share.
    const source = line.copy()
    const region = source.strokedPath({ lineWidth: 4 })
    source.addLine(at(10, 50))
    // The bounds grow by half the line width on every side, past the ends of the line too: 0 to 10
    // becomes -2 to 12.
    expect(region.boundingRect).toEqual(new CGRect(-2, -2, 14, 4))
    // Applied in the order written: -2 to 12 moves to -1 to 13, then doubles to -2 to 26. Scaling
    // first would start it at -3.
    const stretched = region.offsetBy(1, 0).applying(CGAffineTransform.scale(2, 1))
    expect(stretched.boundingRect).toEqual(new CGRect(-2, -2, 28, 4))
  })

  test('combine with others, but take no elements', () => {
    expect(band.subtracting(line).union(band).region?.kind).toBe('boolean')
    expect(() => band.addRect(CGRect.zero)).toThrow(
      'Path.addRect: this path is a region (strokedPath, union, subtracting or intersection) and takes no elements',
    )
    expect(() => line.copy().addPath(band)).toThrow(
      'Path.addPath: the path added is a region (strokedPath, union, subtracting or intersection); draw it on its own',
    )
    expect(() => band.trimmedPath(0, 0.5)).toThrow('Path.trimmedPath: a region cannot be trimmed')
    expect(() => band.svgPathData).toThrow(
      'Path.svgPathData: a region (strokedPath, union, subtracting or intersection) has no path data',
    )
  })
})
