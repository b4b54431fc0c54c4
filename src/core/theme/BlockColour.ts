import type { TeamIdentity } from './Identity'
import { OKLCH } from './OKLCH'
import type { RGB } from './RGB'
import { Theme } from './Theme'

const minimumLightness = 0.4

/** The colour that fills a side's block on the black plate. */
export const BlockColour = {
  /** The kit's first real colour; a kit without one gives exactly paper or exactly ink. */
  base({ primary, secondary }: TeamIdentity): RGB {
    if (OKLCH.isChromatic(OKLCH.fromRGB(primary))) return primary
    const second = OKLCH.fromRGB(secondary)
    return OKLCH.isChromatic(second) ? secondary : BlockColour.neutral(second.l)
  },

  neutral: (lightness: number): RGB => (lightness >= 0.5 ? Theme.paper : Theme.ink),

  /** A navy kit would vanish on the plate, so dark colours are raised; greys and black stay. */
  lifted(colour: RGB): RGB {
    const value = OKLCH.fromRGB(colour)
    if (!OKLCH.isChromatic(value) || value.l >= minimumLightness) return colour
    return OKLCH.rgb(OKLCH.gamutMapped({ ...value, l: minimumLightness }))
  },
}
