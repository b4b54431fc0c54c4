import type { CGPoint } from './CGPoint'
import { fraction } from './fraction'
import { mix } from './motion'
import { Path } from './Path'

/** The curve that a ball or a puck travels along, from its start at 0 to its end at 1, with the trail it leaves. */
export class Flight {
  constructor(
    readonly start: CGPoint,
    readonly control: CGPoint,
    readonly end: CGPoint,
  ) {}

  /** A throw from one point to another that rises by `lift` above the straight line between them. */
  static over(start: CGPoint, end: CGPoint, lift: number): Flight {
    const { x, y } = mix(start, end, 0.5)
    return new Flight(start, { x, y: y - 2 * lift }, end)
  }

  point(u: number): CGPoint {
    const { from, to } = this.chord(fraction(u))
    return mix(from, to, fraction(u))
  }

  /** The direction of travel, in radians clockwise from the right. */
  heading(u: number): number {
    const { from, to } = this.chord(fraction(u))
    return Math.atan2(to.y - from.y, to.x - from.x)
  }

  /** The curve from one moment of the flight to another, where the ball is; nothing while it hasn't left. */
  trail(from: number, to: number): Path {
    const [lower, upper] = [fraction(from), fraction(to)]
    if (upper <= lower) return new Path()
    // The control point of a part of the curve lies on the chord of its one end, at the other.
    const { from: left, to: right } = this.chord(lower)
    return Path.build((path) => {
      path.move(this.point(lower))
      path.addQuadCurve(this.point(upper), mix(left, right, upper))
    })
  }

  /** The tangent at a moment, between the two lines that span the curve. */
  private chord(u: number): { from: CGPoint; to: CGPoint } {
    return { from: mix(this.start, this.control, u), to: mix(this.control, this.end, u) }
  }
}
