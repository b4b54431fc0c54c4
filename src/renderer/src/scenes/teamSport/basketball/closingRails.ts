import { CGRect } from '../../kit/CGRect'
import { Path } from '../../kit/Path'
import type { ClosingPosts } from '../quarters/closing'

/** Score rails that wash the floor behind them. */
export const closingRails: ClosingPosts = {
  width: (court) => Math.max(4, 0.05 * court.width),
  shape: (rect) => Path.roundedRect(rect, rect.width / 2),
  passed(court, { end, post }) {
    return Path.rect(court.intersection(new CGRect(end, court.minY, post - end, court.height)))
  },
  wash: 0.18,
}
