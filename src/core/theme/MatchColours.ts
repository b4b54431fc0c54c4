import { BlockColour } from './BlockColour'
import type { TeamIdentity } from './Identity'
import { OKLCH } from './OKLCH'
import { RGB } from './RGB'
import { StripMarkerColour } from './StripMarkerColour'
import { Theme } from './Theme'

/** The colours of a match's two sides. A side that isn't known has none. */
export interface MatchColours {
  /** The blocks are visible on the plate and never look alike. */
  homeBlock?: RGB
  awayBlock?: RGB
  /** The kits' own colours. */
  homeFill?: RGB
  awayFill?: RGB
}

/** Two hues closer than this clash. */
const hueClash = 30
/** Two greys closer in lightness than this do. */
const greyClash = 0.15
/** How far from the home hue a clashing away colour is turned. */
const rotation = 40

export const MatchColours = {
  resolve(home: TeamIdentity | undefined, away: TeamIdentity | undefined): MatchColours {
    const homeBase = home && BlockColour.base(home)
    const awayOwn = away && BlockColour.base(away)
    const awayBase = homeBase && away && awayOwn ? clashFree(away, awayOwn, homeBase) : awayOwn
    return {
      ...(home && homeBase && { homeBlock: BlockColour.lifted(homeBase), homeFill: home.primary }),
      ...(away && awayBase && { awayBlock: BlockColour.lifted(awayBase), awayFill: away.primary }),
    }
  },

  /** Pips are drawn in the block colours, so that those of a black kit are seen. */
  pipColours: ({ homeBlock, awayBlock }: MatchColours): MatchColours => ({
    ...(homeBlock && { homeBlock, homeFill: homeBlock }),
    ...(awayBlock && { awayBlock, awayFill: awayBlock }),
  }),

  /**
   * What scenes draw the sides in: their kits, light enough for the dark bar. A kit in the colour of the other side's
   * block would tell of the wrong side, so that side is drawn in the colour of its own block; and both are where they
   * still look alike.
   */
  sceneColours({ homeBlock, awayBlock, homeFill, awayFill }: MatchColours): {
    homeColour?: RGB
    awayColour?: RGB
  } {
    const [homeKit, awayKit] = [drawn(homeFill), drawn(awayFill)]
    const [homeOwn, awayOwn] = [drawn(homeBlock), drawn(awayBlock)]
    const home = looksAlike(homeKit, awayOwn) ? homeOwn : homeKit
    const away = looksAlike(awayKit, homeOwn) ? awayOwn : awayKit
    const [homeColour, awayColour] = looksAlike(home, away) ? [homeOwn, awayOwn] : [home, away]
    return { ...(homeColour && { homeColour }), ...(awayColour && { awayColour }) }
  },
}

/** The away side's colour once it can't be taken for the home side's, which never changes. */
export function clashFree(away: TeamIdentity, awayBase: RGB, homeBase: RGB): RGB {
  const homeValue = OKLCH.fromRGB(homeBase)
  const awayValue = OKLCH.fromRGB(awayBase)
  const chromatic = [homeValue, awayValue].filter(OKLCH.isChromatic).length
  if (chromatic === 0) return RGB.equals(homeBase, Theme.paper) ? Theme.ink : Theme.paper
  if (chromatic === 1 || OKLCH.hueDistance(homeValue.h, awayValue.h) >= hueClash) return awayBase

  const second = OKLCH.fromRGB(away.secondary)
  if (!OKLCH.isChromatic(second)) return BlockColour.neutral(second.l)
  if (OKLCH.hueDistance(homeValue.h, second.h) >= hueClash) return away.secondary

  const turn = OKLCH.signedHueDelta(homeValue.h, awayValue.h) >= 0 ? rotation : -rotation
  return OKLCH.rgb(OKLCH.gamutMapped(OKLCH.make(awayValue.l, awayValue.c, homeValue.h + turn)))
}

function drawn(colour: RGB | undefined): RGB | undefined {
  return colour && StripMarkerColour.lifted(colour)
}

/** By their hues where both have one, by their lightness where neither has. */
function looksAlike(one: RGB | undefined, other: RGB | undefined): boolean {
  if (!one || !other) return false
  const [a, b] = [OKLCH.fromRGB(one), OKLCH.fromRGB(other)]
  if (OKLCH.isChromatic(a) !== OKLCH.isChromatic(b)) return false
  return OKLCH.isChromatic(a) ? OKLCH.hueDistance(a.h, b.h) < hueClash : Math.abs(a.l - b.l) < greyClash
}
