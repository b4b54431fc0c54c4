import type { CGPoint } from '../../kit/CGPoint'
import { fraction } from '../../kit/fraction'
import { mix } from '../../kit/motion'
import type { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'

/** A way on the stage: one unit long. */
export interface Direction {
  readonly dx: number
  readonly dy: number
}

export function moved({ x, y }: CGPoint, { dx, dy }: Direction, distance: number): CGPoint {
  return { x: x + distance * dx, y: y + distance * dy }
}

/** A quarter turn clockwise. */
export function turned({ dx, dy }: Direction): Direction {
  return { dx: -dy, dy: dx }
}

/** Which of two ways a scene goes, by one bit of its seed. */
export function choice(seed: bigint, bit = 0): 1 | -1 {
  return (seed >> BigInt(bit)) & 1n ? -1 : 1
}

/** The bend that a ball flies in. */
export interface Bend {
  readonly from: CGPoint
  readonly by: CGPoint
  readonly to: CGPoint
}

export function pointOn({ from, by, to }: Bend, amount: number): CGPoint {
  const u = fraction(amount)
  return mix(mix(from, by, u), mix(by, to, u), u)
}

/** The stretch of a bend from one amount to another. */
export function partOf(bend: Bend, start: number, end: number): Path {
  return line(...pieces(12).map((piece) => pointOn(bend, mix(start, Math.max(start, end), piece))))
}

/** From 0 to 1 in even steps. */
export function pieces(count: number): number[] {
  return Array.from({ length: count + 1 }, (_, index) => index / count)
}
