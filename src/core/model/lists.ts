import { arrayOf, type Codec, isObject, tryDecode } from '../json/codec'
import { UnknownSportLog } from '../json/UnknownSportLog'
import { allSport, type BySport, isSport } from './Sport'

/** A list whose unreadable rows are skipped. */
export const LenientArray = {
  codec<T>(element: Codec<T>): Codec<T[]> {
    return rowsCodec(element, () => {})
  },
}

/** As `LenientArray`; a row dropped because this build does not know its sport is noted once. */
export const KnownSportRows = {
  codec<T>(element: Codec<T>, context: string, sportKey = 'sport'): Codec<T[]> {
    return rowsCodec(element, (row) => {
      const sport = isObject(row) ? row[sportKey] : undefined
      if (typeof sport === 'string' && !isSport(sport)) UnknownSportLog.note(sport, context)
    })
  },
}

/** A map keyed by sport, stored as one flat list of sport and value in turn; bad pairs are skipped. */
export const LenientSportPairs = {
  codec<T>(value: Codec<T>): Codec<BySport<T>> {
    return {
      decode(raw) {
        const rows = arrayOf(raw)
        const map: BySport<T> = {}
        for (let i = 0; i + 1 < rows.length; i += 2) {
          const sport = rows[i]
          const decoded = isSport(sport) ? tryDecode(value, rows[i + 1]) : undefined
          if (isSport(sport) && decoded !== undefined) map[sport] = decoded
        }
        return map
      },
      encode: (map) => writeSportPairs(map, value),
    }
  },
}

/** Sport and value in turn, in the fixed order of sports. */
export function writeSportPairs<T>(map: BySport<T>, value: Codec<T>): unknown[] {
  return allSport.flatMap((sport) => {
    const entry = map[sport]
    return entry === undefined ? [] : [sport, value.encode(entry)]
  })
}

function rowsCodec<T>(element: Codec<T>, dropped: (row: unknown) => void): Codec<T[]> {
  return {
    decode(raw) {
      const kept: T[] = []
      for (const row of arrayOf(raw)) {
        const value = tryDecode(element, row)
        if (value === undefined) dropped(row)
        else kept.push(value)
      }
      return kept
    },
    encode: (rows) => rows.map((row) => element.encode(row)),
  }
}
