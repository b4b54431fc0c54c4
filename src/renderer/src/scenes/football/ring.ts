import { CGAffineTransform } from '../kit/CGAffineTransform'
import type { CGPoint } from '../kit/CGPoint'
import type { Path } from '../kit/Path'
import { circle } from '../kit/shapes'

/** A circle that runs clockwise from its top, as a trimmed one is drawn or used up. */
export function ring({ x, y }: CGPoint, radius: number): Path {
  const quarterBack = CGAffineTransform.translation(x, y).rotated(-Math.PI / 2)
  return circle({ x: 0, y: 0 }, radius).applying(quarterBack)
}
