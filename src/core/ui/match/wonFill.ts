import { RGB } from '../../theme/RGB'
import { StripMarkerColour } from '../../theme/StripMarkerColour'
import { Theme } from '../../theme/Theme'

/** What fills the cell of a won map and a side's part of a bar. A colour close to black is raised. */
export function wonFill(colour: RGB): RGB {
  return RGB.contrastRatio(colour, Theme.ink) < 3 ? StripMarkerColour.lifted(colour) : colour
}
