import { codecApi, optional, stringCodec, struct, type TypeOf } from '../json/codec'

/** Paths of an entity's images on the service. */
export const Artwork = codecApi(
  struct({
    badge: optional(stringCodec),
    logo: optional(stringCodec),
    photo: optional(stringCodec),
  }),
)
export type Artwork = TypeOf<typeof Artwork>

/** The kinds of artwork the service may say that it serves. */
export const allArtworkKind = ['flags', 'teams', 'competitions', 'players', 'titles'] as const
export type ArtworkKind = (typeof allArtworkKind)[number]
