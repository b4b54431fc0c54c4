/*
 * Turns path elements, which name only where they go, into pieces that also know where they begin,
 * so that each can be measured or cut on its own. `segmentsOf` walks the elements once with a
 * current point, and `pointOn` then evaluates a single piece.
 */
import type { CGPoint } from '../CGPoint'
import type { PathElement } from './PathElement'

/** One drawn piece of a path, which knows where it starts. */
export type Segment = { readonly from: CGPoint; readonly to: CGPoint; readonly startsSubpath: boolean } & (
  | { readonly kind: 'line' }
  | { readonly kind: 'quad'; readonly control: CGPoint }
  | { readonly kind: 'curve'; readonly control1: CGPoint; readonly control2: CGPoint }
)

export function segmentsOf(elements: readonly PathElement[]): Segment[] {
  const segments: Segment[] = []
  let start: CGPoint | undefined
  let from: CGPoint | undefined
  let startsSubpath = true
  for (const element of elements) {
    if (element.kind === 'move') {
      start = from = element.to
      startsSubpath = true
    } else if (element.kind === 'close') {
      // A close draws a line only if the subpath isn't back at its start already, so no piece of
      // length zero comes from it.
      if (from && start && !samePoint(from, start)) {
        segments.push({ kind: 'line', from, to: start, startsSubpath })
        startsSubpath = false
      }
      // Whatever follows a close without a move goes on from the subpath's start.
      from = start
    } else {
      // Without a current point nothing is drawn; the element's end merely becomes the point to go
      // on from.
      if (from) segments.push({ ...element, from, startsSubpath })
      startsSubpath = false
      from = element.to
    }
  }
  return segments
}

/** The point at a parameter from 0 to 1. */
export function pointOn(segment: Segment, t: number): CGPoint {
  const { from, to } = segment
  const u = 1 - t
  switch (segment.kind) {
    case 'line':
      return { x: from.x + (to.x - from.x) * t, y: from.y + (to.y - from.y) * t }
    case 'quad': {
      const { control } = segment
      return {
        x: u * u * from.x + 2 * u * t * control.x + t * t * to.x,
        y: u * u * from.y + 2 * u * t * control.y + t * t * to.y,
      }
    }
    case 'curve': {
      const { control1, control2 } = segment
      // The four weights add up to 1: halfway they are 1/8, 3/8, 3/8 and 1/8.
      const [b0, b1, b2, b3] = [u * u * u, 3 * u * u * t, 3 * u * t * t, t * t * t]
      return {
        x: b0 * from.x + b1 * control1.x + b2 * control2.x + b3 * to.x,
        y: b0 * from.y + b1 * control1.y + b2 * control2.y + b3 * to.y,
      }
    }
  }
}

/**
 * Exact, without a tolerance: points that differ by a rounding error count as two.
 */
export function samePoint(one: CGPoint, other: CGPoint): boolean {
  return one.x === other.x && one.y === other.y
}
