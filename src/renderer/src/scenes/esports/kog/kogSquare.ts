import type { CGRect, CGSize } from '../../kit/CGRect'
import { squareIn } from '../shapes'

const margin = { aside: 8, above: 7 }

/** In a square of this side or less the scenes draw nothing. */
export const smallestSquare = 8

/** Where the title's scenes stand on their stage. */
export function kogSquare(stage: CGSize): CGRect {
  return squareIn(stage, Math.min(stage.width - 2 * margin.aside, stage.height - 2 * margin.above))
}
