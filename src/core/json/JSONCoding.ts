import type { Codec } from './codec'
import { DecodingError } from './DecodingError'
import { writeSorted } from './writeSorted'

const notJSON = 'The data is not valid JSON'

/** JSON as text: what the files, the service and the peers exchange. */
export const JSONCoding = {
  /** What is said of a text that no JSON is, as one that was cut off. */
  notJSON,
  parse(text: string): unknown {
    try {
      return JSON.parse(text)
    } catch {
      throw new DecodingError(notJSON)
    }
  },
  decode<T>(text: string, codec: Codec<T>): T {
    return codec.decode(JSONCoding.parse(text))
  },
  encode<T>(value: T, codec: Codec<T>): string {
    return writeSorted(codec.encode(value))
  },
}
