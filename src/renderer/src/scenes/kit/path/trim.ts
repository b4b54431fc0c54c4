/*
 * Measures paths and cuts a stretch out of them by length. `trimmed` turns its two fractions into
 * distances along all segments, finds for each segment the parameters at which those distances
 * fall, and splits its control points there. Measuring and finding must take the same steps along
 * a curve, or the cuts would drift from the measured length.
 */
import type { CGPoint } from '../CGPoint'
import type { PathElement } from './PathElement'
import { pointOn, type Segment, samePoint, segmentsOf } from './segments'

export function wholeLength(segments: readonly Segment[]): number {
  return segments.reduce((sum, segment) => sum + lengthOf(segment), 0)
}

/**
 * The elements between two fractions of the whole length. Curves stay curves, and the line back of a close comes
 * out as a line.
 */
export function trimmed(elements: readonly PathElement[], from: number, to: number): PathElement[] {
  const first = Math.min(1, Math.max(0, from))
  const last = Math.min(1, Math.max(0, to))
  // Written as a negation so that NaN, for which each comparison is false, also gives nothing.
  if (!(last > first)) return []
  // The whole path keeps its closes, and with them the join at the start, which a line back would
  // not have.
  if (first === 0 && last === 1) return [...elements]

  const segments = segmentsOf(elements)
  const lengths = segments.map(lengthOf)
  const whole = lengths.reduce((sum, length) => sum + length, 0)
  const [begin, end] = [first * whole, last * whole]
  const kept: PathElement[] = []
  let pen: CGPoint | undefined
  let passed = 0
  for (const [index, segment] of segments.entries()) {
    if (passed >= end) break
    const length = lengths[index]!
    // Distances within this segment. With two segments of 100 and fractions 0.25 and 0.75, the
    // first is kept from 50 to 100 and the second from 0 to 50.
    const [cutIn, cutOut] = [Math.max(0, begin - passed), Math.min(length, end - passed)]
    passed += length
    // Comes before the skip below, so that a subpath whose first piece is dropped still gets its
    // own move, even where it starts at the point the last one ended in.
    if (segment.startsSubpath) pen = undefined
    if (cutOut <= cutIn) continue

    const [start, ...rest] = between(
      pointsOf(segment),
      parameterAt(segment, length, cutIn),
      parameterAt(segment, length, cutOut),
    )
    if (!pen || !samePoint(pen, start!)) kept.push({ kind: 'move', to: start! })
    kept.push(elementThrough(rest))
    pen = rest.at(-1)
  }
  return kept
}

/** Curves are measured, and cut, along as many straight steps. */
const curveSteps = 32

function stepsOf({ kind }: Segment): number {
  return kind === 'line' ? 1 : curveSteps
}

function lengthOf(segment: Segment): number {
  const steps = stepsOf(segment)
  let length = 0
  let at = segment.from
  for (let step = 1; step <= steps; step++) {
    const next = pointOn(segment, step / steps)
    length += Math.hypot(next.x - at.x, next.y - at.y)
    at = next
  }
  return length
}

/** The parameter at which that much of the segment lies behind. */
function parameterAt(segment: Segment, whole: number, length: number): number {
  if (length <= 0) return 0
  // Exactly 1 leaves the end uncut, so it equals the next segment's start and no extra move is
  // written.
  if (length >= whole) return 1
  const steps = stepsOf(segment)
  let passed = 0
  let at = segment.from
  for (let step = 1; step <= steps; step++) {
    const next = pointOn(segment, step / steps)
    const stride = Math.hypot(next.x - at.x, next.y - at.y)
    // Interpolates within the step: half of the fifth stride of a curve gives (4 + 0.5) / 32.
    if (passed + stride >= length) return (step - 1 + (stride && (length - passed) / stride)) / steps
    passed += stride
    at = next
  }
  return 1
}

/** A segment as its start, its controls and its end. */
function pointsOf(segment: Segment): CGPoint[] {
  const { from, to } = segment
  if (segment.kind === 'quad') return [from, segment.control, to]
  return segment.kind === 'curve' ? [from, segment.control1, segment.control2, to] : [from, to]
}

/**
 * Takes the points after the start; their number alone tells the kind.
 */
function elementThrough(points: CGPoint[]): PathElement {
  const to = points.at(-1)!
  if (points.length === 2) return { kind: 'quad', control: points[0]!, to }
  return points.length === 3
    ? { kind: 'curve', control1: points[0]!, control2: points[1]!, to }
    : { kind: 'line', to }
}

/**
 * After the first cut the rest runs from 0 to 1 again, so `to` is rescaled: from 0.25 to 0.75 cuts
 * the rest at 0.5 / 0.75, two thirds.
 */
function between(points: CGPoint[], from: number, to: number): CGPoint[] {
  const after = from > 0 ? split(points, from).after : points
  return to < 1 ? split(after, (to - from) / (1 - from)).before : after
}

/** Cuts a line or a curve of any degree in two. */
function split(points: CGPoint[], t: number): { before: CGPoint[]; after: CGPoint[] } {
  const before: CGPoint[] = []
  const after: CGPoint[] = []
  // De Casteljau's method: each row is one point shorter, its first points make up the part before
  // the cut and its last ones, in reverse, the part after. Both parts share the point of the last
  // row.
  for (let row = points; row.length > 0; row = mixed(row, t)) {
    before.push(row[0]!)
    after.unshift(row.at(-1)!)
  }
  return { before, after }
}

/** Each point moved toward the next one. */
function mixed(points: CGPoint[], t: number): CGPoint[] {
  return points.slice(1).map((next, index) => {
    const { x, y } = points[index]!
    return { x: x + (next.x - x) * t, y: y + (next.y - y) * t }
  })
}
