import type { ArtworkKind } from '../model/Artwork'

/** The home nations of the United Kingdom, which play as countries. */
const subdivisions: ReadonlySet<string> = new Set(['gb-eng', 'gb-sct', 'gb-wls', 'gb-nir'])

/** Which installed flag image stands for a country code. */
export const FlagAsset = {
  name(code: string | undefined): string | undefined {
    const key = code?.toLowerCase()
    if (key === undefined || !(/^[a-z]{2}$/.test(key) || subdivisions.has(key))) return undefined
    return `${key}.svg`
  },

  visibleName: (code: string | undefined, kinds: ReadonlySet<ArtworkKind>): string | undefined =>
    kinds.has('flags') ? FlagAsset.name(code) : undefined,
}
