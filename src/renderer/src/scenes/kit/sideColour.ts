import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import type { Side } from '../../../../core/model/Incident'
import { Theme } from '../../../../core/theme/Theme'
import { type Color, color, colorOf } from './Color'

/**
 * A side's colour, mostly that of `entry.side`, whom the moment names. White stands for a side without a colour and
 * where there is no side: nobody's colour is ever guessed.
 */
export function sideColour({ homeColour, awayColour }: ScenePresentation, side: Side | undefined): Color {
  const own = side && (side === 'home' ? homeColour : awayColour)
  return colorOf(own) ?? color(Theme.fg)
}

/** The colour of the side that scored. */
export function scoringColour(presentation: ScenePresentation): Color {
  return sideColour(presentation, presentation.entry.side)
}
