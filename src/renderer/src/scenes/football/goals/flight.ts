import type { CGPoint } from '../../kit/CGPoint'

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

/** From 0 to 1 in even steps. */
export function pieces(count: number): number[] {
  return Array.from({ length: count + 1 }, (_, index) => index / count)
}
