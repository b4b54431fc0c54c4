import { formatIso, parseIso } from '../time/iso'
import { type Codec, stringCodec } from './codec'
import { DecodingError } from './DecodingError'

/** An instant: milliseconds in memory, ISO-8601 text in JSON. */
export const isoCodec: Codec<number> = {
  decode(raw) {
    const text = stringCodec.decode(raw)
    const instant = parseIso(text)
    if (instant === undefined) throw new DecodingError(`Invalid ISO-8601 date: ${text}`)
    return instant
  },
  encode: formatIso,
}
