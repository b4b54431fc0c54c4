import { Theme } from '../../../../core/theme/Theme'
import { color } from './Color'

/** What scenes are drawn in, besides the sides' colours (`sideColour`). */
export const inks = {
  fg: color(Theme.fg),
  muted: color(Theme.muted),
  /** The bar's own black, which keeps the lines behind a mark clear of it. */
  surface: color(Theme.surface),
}
