import { lookUp } from '../base/lookUp'
import { countryPaletteRows } from './countryPaletteRows'
import { GeneratedIdentity } from './GeneratedIdentity'
import type { CompetitionIdentity } from './Identity'
import { OKLCH } from './OKLCH'
import { RGB } from './RGB'
import { StableHash } from './StableHash'

/** Flag colours for the football competitions that have none of their own. */
export const CountryPalettes = {
  palettes: countryPaletteRows,

  /** The id only picks the pattern: the competitions of a country share its colours. */
  identity(country: string | undefined, id: string): CompetitionIdentity | undefined {
    const colours = country === undefined ? undefined : lookUp(countryPaletteRows, country)?.map(RGB.fromHex)
    const primary = colours?.find((colour) => OKLCH.isChromatic(OKLCH.fromRGB(colour)))
    if (!colours || !primary) return undefined
    const [secondary = RGB.white, accent] = colours.filter((colour) => colour !== primary)
    return {
      primary,
      secondary,
      ...(accent && { accent }),
      pattern: { kind: GeneratedIdentity.patternKind(id), seed: StableHash.fnv1a64(id) },
      source: 'country',
    }
  },
}
