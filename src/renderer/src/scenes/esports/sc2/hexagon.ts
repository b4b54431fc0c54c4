import type { CGPoint } from '../../kit/CGPoint'
import { Path } from '../../kit/Path'
import { pointAround, polygon } from '../../kit/shapes'

interface HexagonShape {
  /** Stands on an edge, not on a corner. */
  readonly flat?: boolean
  readonly stretch?: CGPoint
}

/** Its corners lie so far from the centre. */
export function hexagon(centre: CGPoint, radius: number, { flat, stretch }: HexagonShape = {}): Path {
  if (radius <= 0) return new Path()
  const { x, y } = stretch ?? { x: 1, y: 1 }
  const corners = Array.from({ length: 6 }, (_, index) => {
    const corner = pointAround({ x: 0, y: 0 }, radius, (flat ? 0 : -Math.PI / 2) + (index * Math.PI) / 3)
    return { x: centre.x + x * corner.x, y: centre.y + y * corner.y }
  })
  return polygon(...corners)
}
