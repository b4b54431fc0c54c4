import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import type { Color } from '../kit/Color'
import { sideColour } from '../kit/sideColour'

/** The colour of the side that the moment says has won; none after a draw, whatever the score looks like. */
export function winnerColour(presentation: ScenePresentation): Color | undefined {
  const { side } = presentation.entry
  return side && sideColour(presentation, side)
}
