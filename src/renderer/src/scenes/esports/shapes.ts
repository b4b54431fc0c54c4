import type { CGPoint } from '../kit/CGPoint'
import { CGRect, type CGSize } from '../kit/CGRect'
import type { Path } from '../kit/Path'
import { polygon } from '../kit/shapes'

/** A square in the middle of the stage, without extent when its side would be negative. */
export function squareIn(stage: CGSize, side: number): CGRect {
  return squareAt({ x: stage.width / 2, y: stage.height / 2 }, side)
}

export function squareAt({ x, y }: CGPoint, side: number): CGRect {
  const extent = Math.max(0, side)
  return new CGRect(x - extent / 2, y - extent / 2, extent, extent)
}

/** A rhombus on its corner; a square unless it is given two extents. */
export function diamond({ x, y }: CGPoint, halfWidth: number, halfHeight = halfWidth): Path {
  return polygon(
    { x, y: y - halfHeight },
    { x: x + halfWidth, y },
    { x, y: y + halfHeight },
    { x: x - halfWidth, y },
  )
}
