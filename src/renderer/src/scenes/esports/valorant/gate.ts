import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line, polygon } from '../../kit/shapes'
import { esportsEmblem } from '../EsportsPack'

// The gate is measured in sides of the square it stands in, from the middle of that.
const marks = {
  halfWidth: 0.38,
  halfHeight: 0.4,
  /** Cut off the two top corners. */
  chamfer: 0.15,
  /** The seam is a ">" across the gate: its point, and how far its ends lie to the left of that. */
  seam: { tip: 0.12, reach: 0.26, width: 0.05 },
  /** So far past the middle either cut goes, so that nothing of the seam is left there. */
  overlap: 0.02,
  /** How far each leaf moves aside. */
  opening: 0.055,
}

/** So far above and below the middle, outside the gate, a cut begins and ends. */
export const beyond = 0.62

/** How far each cut has come, and the gate has opened; from 0 to 1. */
export interface GatePose {
  readonly upperCut: number
  readonly lowerCut: number
  readonly opening: number
}

export interface Gate {
  readonly left: Path
  readonly right: Path
  /** What still holds the leaves together. */
  readonly seam: Path
}

const opened: GatePose = { upperCut: 1, lowerCut: 1, opening: 1 }

export function gate(square: CGRect, { upperCut, lowerCut, opening }: GatePose = opened): Gate {
  const { halfWidth: right, halfHeight: bottom, chamfer } = marks
  const [left, top] = [-right, -bottom]
  const aside = marks.opening * opening
  const drawn = (shift: number, points: readonly CGPoint[]) =>
    polygon(...points.map(({ x, y }) => inSquare(square, { x: x + shift, y })))

  const leftLeaf = [
    { x: left, y: top + chamfer },
    { x: left + chamfer, y: top },
    ...[top, 0, bottom].map((y) => seamAt(y, -1)),
    { x: left, y: bottom },
  ]
  const rightLeaf = [
    ...[bottom, 0, top].map((y) => seamAt(y, 1)),
    { x: right - chamfer, y: top },
    { x: right, y: top + chamfer },
    { x: right, y: bottom },
  ]
  const uncut = [
    [Math.max(top, mix(-beyond, marks.overlap, upperCut)), 0],
    [Math.max(0, mix(-marks.overlap, beyond, lowerCut)), bottom],
  ] as const
  return {
    left: drawn(-aside, leftLeaf),
    right: drawn(aside, rightLeaf),
    seam: Path.build((path) => {
      for (const [from, to] of uncut) {
        if (from >= to) continue
        path.addPath(drawn(0, [seamAt(from, -1), seamAt(from, 1), seamAt(to, 1), seamAt(to, -1)]))
      }
    }),
  }
}

/** The opened gate in one colour. */
export const ValorantEmblem = esportsEmblem('valorant', (context, side, tint) => {
  const { left, right } = gate(new CGRect(0, 0, side, side))
  const leaves = Path.build((path) => {
    path.addPath(left)
    path.addPath(right)
  })
  context.fill(leaves, tint)
})

/** Along the middle of the seam from one height to another, both above the gate's middle or both below it. */
export function alongSeam(square: CGRect, from: number, to: number): Path {
  return line(inSquare(square, seamAt(from)), inSquare(square, seamAt(to)))
}

/** The seam at a height: its middle, or one of its edges. */
function seamAt(y: number, edge: -1 | 0 | 1 = 0): CGPoint {
  const { tip, reach, width } = marks.seam
  const slope = reach / marks.halfHeight
  const across = (width / 2) * Math.hypot(1, slope)
  return { x: tip - slope * Math.abs(y) + edge * across, y }
}

function inSquare(square: CGRect, { x, y }: CGPoint): CGPoint {
  return { x: square.midX + x * square.width, y: square.midY + y * square.height }
}
