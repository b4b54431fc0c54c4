/*
 * Reads match statistics so forgivingly that bad input shrinks them and doesn't fail the match
 * around them. Rows are read first, then the object that holds them, and readers go through the
 * two lookups.
 */
import {
  boolCodec,
  type Codec,
  codecApi,
  doubleCodec,
  intCodec,
  isObject,
  lenient,
  lenientDefault,
  stringCodec,
  struct,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'

const line = struct({
  key: lenientDefault(stringCodec, () => ''),
  home: lenient(doubleCodec),
  away: lenient(doubleCodec),
})

/**
 * A row that isn't an object, or whose key isn't text, gets the empty key and is filtered out. A
 * bad number costs only that number, so a row with just a key remains.
 */
const lines: Codec<StatLine[]> = {
  decode: (raw) =>
    Array.isArray(raw)
      ? raw.map((row) => line.decode(isObject(row) ? row : {})).filter((row) => row.key !== '')
      : [],
  encode: (rows) => rows.map((row) => line.encode(row)),
}

const whole = struct({
  stats: lenientDefault(lines, () => []),
  asOf: lenient(isoCodec),
  source: lenientDefault(stringCodec, () => ''),
  clockSeconds: lenient(intCodec),
  final: lenient(boolCodec),
})

export type StatLine = ReturnType<typeof line.decode>
export type LiveStats = ReturnType<typeof whole.decode>

/** The numbers of a match or of one esports game. Any value reads, at worst as empty statistics. */
export const LiveStats = {
  ...codecApi<LiveStats>({ ...whole, decode: (raw) => whole.decode(isObject(raw) ? raw : {}) }),

  /** Empty statistics count as none. */
  present(stats: LiveStats | undefined): LiveStats | undefined {
    return stats && stats.stats.length > 0 ? stats : undefined
  },

  line(stats: LiveStats, key: string): StatLine | undefined {
    // Should a key occur twice, the first row wins.
    return stats.stats.find((row) => row.key === key)
  },
}
