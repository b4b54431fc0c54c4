/*
 * Gives the closing scenes their rail look: a rounded post and a pale wash behind it.
 */
import { CGRect } from '../../kit/CGRect'
import { Path } from '../../kit/Path'
import type { Closing } from '../phases/finalScenes'

/** Score rails that wash the floor behind them. */
export const closingRails: Closing = {
  frame: 'court',
  inset: 12,
  lines: 0.5,
  // The floor of 4 holds for courts narrower than 80.
  postWidth: (court) => Math.max(4, 0.05 * court.width),
  draw(context, court, rail, end, colour) {
    // The width is negative for a rail left of its end.
    const passed = new CGRect(end, court.minY, rail.midX - end, court.height)
    context.fill(Path.rect(court.intersection(passed)), colour.opacity(0.18))
    context.fill(Path.roundedRect(rail, rail.width / 2), colour)
  },
}
