import { type ArtworkKind, allArtworkKind } from '../model/Artwork'

export const ArtworkPolicy = {
  /** The kinds of artwork in force: those that the service announced, unless the person turned artwork off. */
  kinds(announced: readonly string[], showArtwork: boolean): Set<ArtworkKind> {
    const served = new Set(announced.map((kind) => kind.toLowerCase()))
    return new Set(showArtwork ? allArtworkKind.filter((kind) => served.has(kind)) : [])
  },
}
