import type { CGRect, CGSize } from '../CGRect'
import type { Pen } from './Pen'

/** "continuous" eases from the edges into the corner, "circular" is a quarter of an ellipse. */
export type CornerStyle = 'continuous' | 'circular'

/** How far a cubic's controls reach along the tangents to draw a quarter of a circle of radius 1. */
const quarter = 0.5522847498307936

/** Every outline runs clockwise on the screen. */
export function drawRect(pen: Pen, { minX, minY, maxX, maxY }: CGRect): void {
  pen.move(minX, minY)
  pen.line(maxX, minY)
  pen.line(maxX, maxY)
  pen.line(minX, maxY)
  pen.close()
}

export function drawEllipse(pen: Pen, { midX: cx, midY: cy, width, height }: CGRect): void {
  const rx = width / 2
  const ry = height / 2
  const ox = quarter * rx
  const oy = quarter * ry
  pen.move(cx + rx, cy)
  pen.curve(cx + rx, cy + oy, cx + ox, cy + ry, cx, cy + ry)
  pen.curve(cx - ox, cy + ry, cx - rx, cy + oy, cx - rx, cy)
  pen.curve(cx - rx, cy - oy, cx - ox, cy - ry, cx, cy - ry)
  pen.curve(cx + ox, cy - ry, cx + rx, cy - oy, cx + rx, cy)
  pen.close()
}

export function drawRoundedRect(pen: Pen, rect: CGRect, cornerSize: CGSize, style: CornerStyle): void {
  const halfWidth = rect.width / 2
  const halfHeight = rect.height / 2
  let rx = Math.max(0, Math.min(cornerSize.width, halfWidth))
  let ry = Math.max(0, Math.min(cornerSize.height, halfHeight))
  // A round corner stays round when one side is too short for it.
  if (cornerSize.width === cornerSize.height) rx = ry = Math.min(rx, ry)
  if (rx === 0 || ry === 0) {
    drawRect(pen, rect)
    return
  }

  const { minX, minY, maxX, maxY } = rect
  const inward =
    style === 'circular' ? circularCorner(rx, ry) : continuousCorner(rx, ry, halfWidth / rx, halfHeight / ry)
  const outward = inward.toReversed()
  pen.move(maxX, rect.midY)
  drawCorner(pen, inward, maxX, maxY, -1, -1)
  drawCorner(pen, outward, minX, maxY, 1, -1)
  drawCorner(pen, inward, minX, minY, 1, 1)
  drawCorner(pen, outward, maxX, minY, -1, 1)
  pen.close()
}

/** Distances from the corner along the horizontal and the vertical edge. */
type CornerPoint = readonly [x: number, y: number]

/** A line to the corner's first point, then a cubic through every three that follow. */
function drawCorner(pen: Pen, points: CornerPoint[], x: number, y: number, hx: number, hy: number): void {
  pen.line(x + hx * points[0]![0], y + hy * points[0]![1])
  for (let i = 1; i < points.length; i += 3) {
    const [[x1, y1], [x2, y2], [x3, y3]] = [points[i]!, points[i + 1]!, points[i + 2]!]
    pen.curve(x + hx * x1, y + hy * y1, x + hx * x2, y + hy * y2, x + hx * x3, y + hy * y3)
  }
}

/** Both kinds of corner run from the vertical edge to the horizontal one. */
function circularCorner(rx: number, ry: number): CornerPoint[] {
  return [
    [0, ry],
    [0, ry - quarter * ry],
    [rx - quarter * rx, 0],
    [rx, 0],
  ]
}

function continuousCorner(rx: number, ry: number, roomX: number, roomY: number): CornerPoint[] {
  const [startX, firstX, secondX] = reach(roomX)
  const [startY, firstY, secondY] = reach(roomY)
  const { a, b, c, d } = bend
  return [
    [0, startY * ry],
    [0, firstY * ry],
    [0, secondY * ry],
    [d * rx, a * ry],
    [c * rx, b * ry],
    [b * rx, c * ry],
    [a * rx, d * ry],
    [secondX * rx, 0],
    [firstX * rx, 0],
    [startX * rx, 0],
  ]
}

/** The middle of a continuous corner, in corner radii from the corner. */
const bend = { a: 0.63149399, b: 0.37282392, c: 0.16906001, d: 0.074911 }

/** Where a continuous corner leaves its edge and where its controls lie, in radii: with room, and without. */
const freeReach = [1.52866483, 1.08849323, 0.86840689] as const
const tightReach = [1, 0.96, 0.82] as const

/** For an edge whose half is `room` radii long. */
function reach(room: number): [start: number, first: number, second: number] {
  const start = Math.min(freeReach[0], room)
  const ease = Math.max(0, (start - 1) / (freeReach[0] - 1))
  const between = (index: 1 | 2) => tightReach[index] + ease * (freeReach[index] - tightReach[index])
  return [start, between(1), between(2)]
}
