/*
 * Reads and writes when two digests, a weekly and an overnight one, are due. Numbers pass a range
 * check while decoding, and the ranges are exported with the codec. A new value comes from
 * decoding an empty object, so defaults are written just once, in the struct.
 */
import { boolCodec, type Codec, codecApi, intCodec, lenientDefault, struct, type TypeOf } from '../json/codec'
import { DecodingError } from '../json/DecodingError'

/** Sunday to Saturday. */
const days = { first: 1, last: 7 }
const minutesOfDay = { first: 0, last: 1439 }

/**
 * With Sunday as 1, day 2 is Monday; minute 540 is 9:00 and 480 is 8:00.
 */
const digests = codecApi(
  struct({
    weeklyEnabled: lenientDefault(boolCodec, () => false),
    weeklyDay: lenientDefault(intIn(days), () => 2),
    weeklyMinute: lenientDefault(intIn(minutesOfDay), () => 540),
    overnightEnabled: lenientDefault(boolCodec, () => false),
    overnightMinute: lenientDefault(intIn(minutesOfDay), () => 480),
  }),
)

/** When the person wants the weekly plan and the overnight results. Minutes count from local midnight. */
export type DigestSettings = TypeOf<typeof digests>

export const DigestSettings = {
  ...digests,
  days,
  minutesOfDay,
  make: (): DigestSettings => digests.decodeOrThrow({}),
}

function intIn({ first, last }: { first: number; last: number }): Codec<number> {
  return {
    decode(raw) {
      const value = intCodec.decode(raw)
      // Both ends count: 1439, which is 23:59, passes and 1440 throws.
      if (value >= first && value <= last) return value
      throw new DecodingError(`${value} is outside ${first}...${last}`)
    },
    encode: (value) => value,
  }
}
