import { Theme } from '../../../../core/theme/Theme'
import { color } from '../kit/Color'

/** What football's scenes are drawn in, besides the colour of a side that the moment names (`sideColour`). */
export const inks = {
  chalk: color(Theme.fg),
  muted: color(Theme.muted),
  cardYellow: color(Theme.cardYellow),
  cardRed: color(Theme.cardRed),
}
