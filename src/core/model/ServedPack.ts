import { arrayCodec, codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { Sport } from './Sport'

/** A curated set of teams and competitions to follow together. */
export const ServedPack = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    description: required(stringCodec),
    sport: required(Sport.codec),
    ids: required(arrayCodec(stringCodec)),
  }),
)
export type ServedPack = TypeOf<typeof ServedPack>
