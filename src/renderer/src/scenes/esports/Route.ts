import type { CGPoint } from '../kit/CGPoint'
import { mix } from '../kit/motion'
import { Path } from '../kit/Path'
import { line } from '../kit/shapes'

/** A way along straight stretches. Distances along it are in points. */
export class Route {
  readonly length: number
  private readonly way: Path
  private readonly stretches: readonly Stretch[]

  constructor(points: readonly CGPoint[]) {
    this.way = line(...points)
    this.stretches = points.slice(1).flatMap((to, index) => stretch(points[index]!, to))
    this.length = this.stretches.reduce((total, { length }) => total + length, 0)
  }

  /** Where one is after a distance, and where one is heading. Past the end it goes straight on. */
  at(distance: number): { point: CGPoint; direction: CGPoint } {
    let left = Math.max(0, distance)
    const last = this.stretches.length - 1
    for (const [index, { from, to, length }] of this.stretches.entries()) {
      if (left <= length || index === last) {
        const direction = { x: (to.x - from.x) / length, y: (to.y - from.y) / length }
        return { point: mix(from, to, left / length), direction }
      }
      left -= length
    }
    return { point: this.way.currentPoint ?? { x: 0, y: 0 }, direction: { x: 1, y: 0 } }
  }

  /** The part between two distances; empty unless the second is further. */
  part(from: number, to: number): Path {
    return this.length > 0 ? this.way.trimmedPath(from / this.length, to / this.length) : new Path()
  }
}

interface Stretch {
  readonly from: CGPoint
  readonly to: CGPoint
  readonly length: number
}

function stretch(from: CGPoint, to: CGPoint): Stretch[] {
  const length = Math.hypot(to.x - from.x, to.y - from.y)
  return length > 0 ? [{ from, to, length }] : []
}
