import { arrayCodec, codecApi, optional, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { Artwork } from '../model/Artwork'
import { LenientArray } from '../model/lists'
import type { Participant } from '../model/Participant'
import { Sport } from '../model/Sport'

const row = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    sport: required(Sport.codec),
    title: optional(stringCodec),
    country: optional(stringCodec),
    countryCode: optional(stringCodec),
    /** All that a search matches: the name itself only where it is listed here too. */
    aliases: required(arrayCodec(stringCodec)),
    artwork: optional(Artwork.codec),
  }),
)
/** A team or a competition with the names that people type for it. */
export type AliasRow = TypeOf<typeof row>

export const AliasRow = {
  ...row,
  participant({ aliases: _, ...shown }: AliasRow): Participant {
    return shown
  },
  isCompetition: ({ id }: AliasRow): boolean => id.startsWith('fb:lg:') || id.startsWith('es:lg:'),
}

export const AliasTable = codecApi(
  struct({ version: required(stringCodec), rows: required(LenientArray.codec(AliasRow.codec)) }),
)
export type AliasTable = TypeOf<typeof AliasTable>
