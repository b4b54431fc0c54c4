import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import type { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'

/** The sides run straight down to here, in heights of the shield, and from here in to the point. */
const shoulder = 0.4
const curveSteps = 20

/** Flat on top and pointed at its foot. */
export class EAFCShield {
  constructor(private readonly rect: CGRect) {}

  /** From the middle of the top down one side to the point. */
  outlineHalf(side: -1 | 1): Path {
    const { midX, minY, height } = this.rect
    const at = (down: number): CGPoint => {
      const y = minY + down * height
      return { x: midX + side * this.halfWidth(y), y }
    }
    const curve = Array.from({ length: curveSteps + 1 }, (_, step) =>
      at(shoulder + ((1 - shoulder) * step) / curveSteps),
    )
    return line({ x: midX, y: minY }, at(0), ...curve)
  }

  /** As wide as it finds room at its lower edge, with an inset on either side. */
  band(top: number, height: number, inset: number): CGRect {
    const half = Math.max(0, this.halfWidth(top + height) - inset)
    return new CGRect(this.rect.midX - half, top, 2 * half, height)
  }

  private halfWidth(y: number): number {
    const down = (y - this.rect.minY) / this.rect.height
    const curved = Math.max(0, (down - shoulder) / (1 - shoulder))
    return (this.rect.width / 2) * Math.cos((Math.min(1, curved) * Math.PI) / 2)
  }
}
