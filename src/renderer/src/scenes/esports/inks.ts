import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { Theme } from '../../../../core/theme/Theme'
import { type Color, color } from '../kit/Color'
import { sideColour } from '../kit/sideColour'

/** What esports' scenes are drawn in, besides the colours of the sides (`sideColour`). */
export const inks = {
  fg: color(Theme.fg),
  muted: color(Theme.muted),
  surface: color(Theme.surface),
}

/** The colour of the side that the moment says has won; none after a draw, whatever the score looks like. */
export function winnerColour(presentation: ScenePresentation): Color | undefined {
  const { side } = presentation.entry
  return side && sideColour(presentation, side)
}
