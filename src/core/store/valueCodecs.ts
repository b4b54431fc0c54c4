import { arrayOf, type Codec, type CodecApi, isObject, type JsonObject } from '../json/codec'
import { DecodingError, found } from '../json/DecodingError'
import { LostEntries } from '../json/LostEntries'
import { writeSportPairs } from '../model/lists'
import { type BySport, isSport } from '../model/Sport'

/** A map keyed by text. One bad member fails the whole. */
export function dictCodec<T>(value: Codec<T>): Codec<Record<string, T>> {
  return {
    decode: (raw) => mapMembers(rawObjectCodec.decode(raw), (member) => value.decode(member)),
    encode: (map) => mapMembers(map, (member) => value.encode(member)),
  }
}

/** A map of what the person set up, by match. A member that can't be read is lost alone, under this name. */
export function dictOfReadable<T>(value: Codec<T>, name: string): Codec<Record<string, T>> {
  return {
    ...dictCodec(value),
    decode: (raw) =>
      Object.fromEntries(
        Object.entries(rawObjectCodec.decode(raw)).flatMap(([key, member]) => {
          const read = LostEntries.read(`${name} ${key}`, () => value.decode(member))
          return read === undefined ? [] : [[key, read] as const]
        }),
      ),
  }
}

/** A set of texts, written in ascending order. One bad element fails the whole. */
export function setCodec<T extends string>(element: Codec<T>): Codec<Set<T>> {
  return {
    decode: (raw) => new Set(arrayOf(raw).map((row) => element.decode(row))),
    encode: (set) => [...set].sort().map((row) => element.encode(row)),
  }
}

/** A map keyed by sport, stored as `LenientSportPairs` is; here one bad pair fails the whole. */
export function sportPairsCodec<T>(value: Codec<T>): Codec<BySport<T>> {
  return {
    decode(raw) {
      const rows = pairsOf(raw)
      const map: BySport<T> = {}
      for (let i = 0; i < rows.length; i += 2) {
        const sport = rows[i]
        if (!isSport(sport)) throw new DecodingError(`Unknown sport: ${sport}`)
        map[sport] = value.decode(rows[i + 1])
      }
      return map
    },
    encode: (map) => writeSportPairs(map, value),
  }
}

/** Keys and values in turn, as a flat list. */
export function pairsOf(raw: unknown): readonly unknown[] {
  const rows = arrayOf(raw)
  if (rows.length % 2 === 0) return rows
  throw new DecodingError('Expected an even number of elements in a dictionary array')
}

/** Keeps a JSON object as it was read. */
export const rawObjectCodec: Codec<JsonObject> = {
  decode(raw) {
    if (isObject(raw)) return raw
    throw new DecodingError(`Expected an object, found ${found(raw)}`)
  },
  encode: (object) => object,
}

/** The value of a record whose every member has a default. */
export function defaultOf<T>(type: Pick<CodecApi<T>, 'decodeOrThrow'>): T {
  return type.decodeOrThrow({})
}

function mapMembers<A, B>(map: Readonly<Record<string, A>>, change: (member: A) => B): Record<string, B> {
  return Object.fromEntries(Object.entries(map).map(([key, member]) => [key, change(member)]))
}
