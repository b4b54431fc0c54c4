/*
 * Finds the upright rectangle around a path. A path with a region is measured through the bounds
 * of its source paths, and others by the ends and turning points of their segments. Both ways end
 * in `around`, which gives the null rectangle when there are no points.
 */
import type { CGPoint } from '../CGPoint'
import { CGRect } from '../CGRect'
import type { Path } from '../Path'
import type { PathRegion } from './PathRegion'
import { pointOn, type Segment } from './segments'

export function boundsOf(path: Path): CGRect {
  if (path.region) return regionBounds(path.region)
  const { segments } = path
  if (segments.length > 0) return around(segments.flatMap(extremes))
  // Without segments the moves alone count, so a lone move to (3, 4) gives a rectangle of no size
  // there.
  return around(path.elements.flatMap((element) => (element.kind === 'move' ? [element.to] : [])))
}

function regionBounds(region: PathRegion): CGRect {
  const bounds = untransformedBounds(region)
  const { transform } = region
  if (bounds.isNull || transform.isIdentity) return bounds
  const { minX, minY, maxX, maxY } = bounds
  // All four corners are needed, because a rotation can make any of them the outermost.
  const corners = [minX, maxX].flatMap((x) => [minY, maxY].map((y) => transform.apply({ x, y })))
  return around(corners)
}

function untransformedBounds(region: PathRegion): CGRect {
  if (region.kind === 'stroked') {
    const { source, style } = region
    // Half the width lies on either side: a line from 0 to 10 with the default width of 1 reaches
    // from -0.5 to 10.5.
    const reach = (style.lineWidth ?? 1) / 2
    return source.length === 0 ? CGRect.null : source.boundingRect.insetBy(-reach, -reach)
  }
  const a = region.a.boundingRect
  // Cutting away cannot enlarge the first path, so its bounds still hold, though what is left may
  // be smaller.
  if (region.operation === 'subtracting') return a
  const b = region.b.boundingRect
  return region.operation === 'intersection' ? a.intersection(b) : a.union(b)
}

function around(points: readonly CGPoint[]): CGRect {
  if (points.length === 0) return CGRect.null
  let [minX, minY, maxX, maxY] = [Infinity, Infinity, -Infinity, -Infinity]
  for (const { x, y } of points) {
    minX = Math.min(minX, x)
    minY = Math.min(minY, y)
    maxX = Math.max(maxX, x)
    maxY = Math.max(maxY, y)
  }
  return new CGRect(minX, minY, maxX - minX, maxY - minY)
}

/** The ends of a segment, and the points where a curve turns back on an axis. */
function extremes(segment: Segment): CGPoint[] {
  // This also drops the NaN and infinite values that the divisions and the root yield where a
  // curve has no turn.
  const turns = [...turnsAlong(segment, 'x'), ...turnsAlong(segment, 'y')].filter((t) => t > 0 && t < 1)
  return [segment.from, segment.to, ...turns.map((t) => pointOn(segment, t))]
}

/** The parameters at which the curve stands still on one axis: where its derivative is 0. */
function turnsAlong(segment: Segment, axis: 'x' | 'y'): number[] {
  if (segment.kind === 'line') return []
  const [start, end] = [segment.from[axis], segment.to[axis]]
  if (segment.kind === 'quad') {
    const control = segment.control[axis]
    // For 0, 10, 0 this is -10 / -20 = 0.5, the top of the arch.
    return [(start - control) / (start - 2 * control + end)]
  }
  const [first, second] = [segment.control1[axis], segment.control2[axis]]
  const a = -start + 3 * first - 3 * second + end
  const b = 2 * (start - 2 * first + second)
  const c = first - start
  // Without a square term the derivative is linear, and the formula below would divide by about 0.
  if (Math.abs(a) < 1e-12) return [-c / b]
  const root = Math.sqrt(b * b - 4 * a * c)
  return [(-b + root) / (2 * a), (-b - root) / (2 * a)]
}
