import type { CGPoint } from '../kit/CGPoint'
import type { CGRect } from '../kit/CGRect'
import { squareAt } from './shapes'

/** A square sheet of so many units a side, fitted into a rectangle and centred there. */
export class UnitGrid {
  /** Points per unit. */
  readonly unit: number
  private readonly square: CGRect

  constructor(rect: CGRect, units: number) {
    this.square = squareAt({ x: rect.midX, y: rect.midY }, Math.min(rect.width, rect.height))
    this.unit = this.square.width / units
  }

  /** Where a place on the sheet lies on the stage. */
  point(x: number, y: number): CGPoint {
    return { x: this.square.x + x * this.unit, y: this.square.y + y * this.unit }
  }

  length(units: number): number {
    return units * this.unit
  }
}
