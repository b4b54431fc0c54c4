import type { CGPoint } from '../kit/CGPoint'
import { CGRect, type CGSize } from '../kit/CGRect'

/**
 * The sheet that scenes without a playing area are laid out on, 160 × 86 units. It is fitted whole into the stage and
 * centred there, so a scene keeps its proportions whatever the bar's size.
 */
export class NotchBox {
  static readonly width = 160
  static readonly height = 86

  /** Points per unit. */
  readonly unit: number
  private readonly origin: CGPoint

  constructor({ width, height }: CGSize) {
    this.unit = Math.max(0, Math.min(width / NotchBox.width, height / NotchBox.height))
    this.origin = {
      x: (width - NotchBox.width * this.unit) / 2,
      y: (height - NotchBox.height * this.unit) / 2,
    }
  }

  /** Where a place on the sheet lies on the stage. */
  point(x: number, y: number): CGPoint {
    return { x: this.origin.x + x * this.unit, y: this.origin.y + y * this.unit }
  }

  /** Units as points, never below 0. */
  length(value: number): number {
    return Math.max(0, value * this.unit)
  }

  rect(x: number, y: number, width: number, height: number): CGRect {
    return CGRect.make(this.point(x, y), { width: this.length(width), height: this.length(height) })
  }
}
