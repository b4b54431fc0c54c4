import { OKLCH } from './OKLCH'
import type { RGB } from './RGB'

const minimumLightness = 0.7

/** The colour of a side's goal markers on the dark minute strip. */
export const StripMarkerColour = {
  lifted(colour: RGB): RGB {
    const value = OKLCH.fromRGB(colour)
    return OKLCH.rgb(OKLCH.gamutMapped({ ...value, l: Math.max(value.l, minimumLightness) }))
  },
}
