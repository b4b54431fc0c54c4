import { fraction } from '../kit/fraction'

/** Arrives fast, a tenth too far, and comes back to its place. */
export function overshoot(x: number): number {
  const left = fraction(x) - 1
  // At the start the sum is only nearly nothing, and a shape would be drawn for it.
  return left === -1 ? 0 : 1 + 2.70158 * left ** 3 + 1.70158 * left ** 2
}
