import { CGRect } from '../../kit/CGRect'
import { Path } from '../../kit/Path'
import type { ClosingPosts } from '../phases/closing'

/** Score rails that wash the floor behind them. */
export const closingRails: ClosingPosts = {
  width: (court) => Math.max(4, 0.05 * court.width),
  shape: (rect) => Path.roundedRect(rect, rect.width / 2),
  drawPassed(context, court, { end, post }, colour) {
    const floor = court.intersection(new CGRect(end, court.minY, post - end, court.height))
    context.fill(Path.rect(floor), colour.opacity(0.18))
  },
}
