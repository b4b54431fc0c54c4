import { CGRect } from '../kit/CGRect'
import { Path } from '../kit/Path'
import type { SceneContext } from '../kit/SceneContext'

/**
 * Draws a playing area in two halves, each moved `apart` points away from the middle. `draw` paints the whole area, or
 * more in one half, whose rectangle it is given; only what lies in that half shows.
 */
export function inHalves(
  context: SceneContext,
  area: CGRect,
  apart: number,
  draw: (half: SceneContext, rect: CGRect, direction: -1 | 1) => void,
  /** Points that show beyond a half's ends, its sides and the middle. */
  { ends = 2, sides = 2, middle = 0 } = {},
): void {
  const { minX, minY, width, height } = area
  for (const direction of [-1, 1] as const) {
    const half = context.copy()
    // Moved first, so that the clip travels with its half.
    half.translateBy(direction * apart, 0)
    const rect = new CGRect(direction < 0 ? minX : minX + width / 2, minY, width / 2, height)
    const left = direction < 0 ? ends : middle
    half.clip(
      Path.rect(new CGRect(rect.x - left, minY - sides, width / 2 + ends + middle, height + 2 * sides)),
    )
    draw(half, rect, direction)
  }
}
