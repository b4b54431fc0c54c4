import type { CGPoint } from '../kit/CGPoint'
import { CGRect, type CGSize } from '../kit/CGRect'
import { Path } from '../kit/Path'

// Angles are in radians, clockwise on the screen from 3 o'clock.

/** A square in the middle of the stage, without extent when its side would be negative. */
export function squareIn(stage: CGSize, side: number): CGRect {
  return squareAt({ x: stage.width / 2, y: stage.height / 2 }, side)
}

export function squareAt({ x, y }: CGPoint, side: number): CGRect {
  const extent = Math.max(0, side)
  return new CGRect(x - extent / 2, y - extent / 2, extent, extent)
}

export function polygon(...points: CGPoint[]): Path {
  return Path.build((path) => {
    path.addLines(points)
    path.closeSubpath()
  })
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

export function pointAround({ x, y }: CGPoint, radius: number, angle: number): CGPoint {
  return { x: x + radius * Math.cos(angle), y: y + radius * Math.sin(angle) }
}

/** From one angle to another, either way round. The path's current point is where it has got to. */
export function arc(centre: CGPoint, radius: number, from: number, to: number): Path {
  const steps = Math.max(1, Math.ceil(Math.abs(to - from) / arcStep - 1e-9))
  return Path.build((path) => {
    for (let step = 0; step <= steps; step += 1) {
      path.addLine(pointAround(centre, Math.max(0, radius), from + ((to - from) * step) / steps))
    }
  })
}

const arcStep = Math.PI / 36
