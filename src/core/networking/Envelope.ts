import {
  arrayCodec,
  boolCodec,
  type Codec,
  codecApi,
  lenient,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
  withDefault,
} from '../json/codec'
import { DecodingError } from '../json/DecodingError'
import { isoCodec } from '../json/isoCodec'
import { Generation } from './Generation'

// biome-ignore lint/suspicious/noControlCharactersInRegex: control characters are what is refused
const unfitForURL = /[\s\u0000-\u001f\u007f<>{}|\\^"`]/

export const urlCodec: Codec<string> = {
  decode(raw) {
    const text = stringCodec.decode(raw)
    if (text === '' || unfitForURL.test(text)) throw new DecodingError('Invalid URL string.')
    return text
  },
  encode: (value) => value,
}

/** A sentence that the service shows everyone, or everyone with an older build. */
export const ServerNotice = codecApi(
  struct({
    /** Also what a dismissed notice is remembered by. */
    message: required(stringCodec),
    /** Only builds older than this see the notice. */
    minVersion: optional(stringCodec),
    url: optional(urlCodec),
  }),
)
export type ServerNotice = TypeOf<typeof ServerNotice>

/** What every answer of the service comes in. */
export interface Envelope<T> {
  data: T
  /** When the service last refreshed what is behind the answer. */
  updatedAt: number
  stale: boolean
  /** The keys of the data providers behind the answer. */
  sources: string[]
  /** The kinds of artwork the service can serve now, as it names them. */
  artwork: string[]
  notice?: ServerNotice
  generation?: Generation
}

export const Envelope = {
  codec<T>(payload: Codec<T>): Codec<Envelope<T>> {
    return struct({
      data: required(payload),
      updatedAt: required(isoCodec),
      stale: required(boolCodec),
      sources: required(arrayCodec(stringCodec)),
      artwork: withDefault(arrayCodec(stringCodec), () => []),
      notice: lenient(ServerNotice.codec),
      generation: lenient(Generation.codec),
    }) as unknown as Codec<Envelope<T>>
  },
}
