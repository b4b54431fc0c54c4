import { RGB } from './RGB'
import { Theme } from './Theme'

const minimumPaperContrast = 4.4
const strokeContrast = 5

/** The colour of text on a side's block. */
export const BlockTextColour = {
  on: (fill: RGB): RGB =>
    RGB.contrastRatio(Theme.paper, fill) >= minimumPaperContrast ? Theme.paper : Theme.ink,

  needsStroke: (fill: RGB): boolean =>
    RGB.contrastRatio(Theme.paper, fill) < strokeContrast &&
    RGB.contrastRatio(Theme.ink, fill) < strokeContrast,

  /** The outline of the text under increased contrast, where neither text colour reads well alone. */
  stroke(fill: RGB, increasedContrast: boolean): RGB | undefined {
    if (!increasedContrast || !BlockTextColour.needsStroke(fill)) return undefined
    return RGB.equals(BlockTextColour.on(fill), Theme.paper) ? Theme.ink : Theme.paper
  },
}
