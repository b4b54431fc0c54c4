import type { CGPoint } from './CGPoint'
import { CGRect } from './CGRect'
import { Path } from './Path'

// The plain figures that scenes are put together from.

/** Starts at its rightmost point and runs clockwise, which is how a trimmed circle grows. */
export function circle({ x, y }: CGPoint, radius: number): Path {
  const r = Math.max(0, radius)
  return Path.ellipseIn(new CGRect(x - r, y - r, 2 * r, 2 * r))
}

export function line(...points: CGPoint[]): Path {
  return Path.build((path) => path.addLines(points))
}

/** An upright with an arm at each end: "[" facing 1, "]" facing -1. */
export function bracket(middle: CGPoint, height: number, facing: 1 | -1, arm = 0.22 * height): Path {
  const { x, y } = middle
  const [inner, top, bottom] = [x + arm * facing, y - height / 2, y + height / 2]
  return line({ x: inner, y: top }, { x, y: top }, { x, y: bottom }, { x: inner, y: bottom })
}
