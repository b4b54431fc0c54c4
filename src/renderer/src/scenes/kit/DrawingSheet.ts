import type { CGPoint } from './CGPoint'
import { CGRect } from './CGRect'

/**
 * A sheet of so many units that a drawing is laid out on. It is fitted whole into a place and centred there, so the
 * drawing keeps its proportions whatever the bar's size.
 */
export class DrawingSheet {
  /** Points per unit. */
  readonly unit: number
  private readonly origin: CGPoint

  constructor({ midX, midY, width, height }: CGRect, wide: number, high = wide) {
    this.unit = Math.min(width / wide, height / high)
    this.origin = { x: midX - (wide * this.unit) / 2, y: midY - (high * this.unit) / 2 }
  }

  /** Where a place on the sheet lies on the stage. */
  point(x: number, y: number): CGPoint {
    return { x: this.origin.x + x * this.unit, y: this.origin.y + y * this.unit }
  }

  /** Units as points, never below 0. */
  length(units: number): number {
    return Math.max(0, units * this.unit)
  }

  rect(x: number, y: number, width: number, height: number): CGRect {
    return CGRect.make(this.point(x, y), { width: this.length(width), height: this.length(height) })
  }
}
