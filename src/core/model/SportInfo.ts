import { arrayCodec, codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { Sport } from './Sport'

/** An esports title as the service names it. */
export const TitleInfo = codecApi(struct({ slug: required(stringCodec), name: required(stringCodec) }))
export type TitleInfo = TypeOf<typeof TitleInfo>

/** A sport that the service serves. */
export const SportInfo = codecApi(
  struct({
    key: required(Sport.codec),
    name: required(stringCodec),
    titles: required(arrayCodec(TitleInfo.codec)),
  }),
)
export type SportInfo = TypeOf<typeof SportInfo>
