import type { ArtworkKind } from '../model/Artwork'

export const ArtworkSlot = {
  /** The path of an image that may be drawn now, relative to the service. */
  path: (path: string | undefined, kind: ArtworkKind, kinds: ReadonlySet<ArtworkKind>): string | undefined =>
    kinds.has(kind) && path?.startsWith('/v1/img/') ? path : undefined,
}
