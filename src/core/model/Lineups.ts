/*
 * Reads the line-ups of a match, where either side may be absent while the other is known. A side
 * that is present needs both lists, though they may be empty, and one entry without an id or name
 * fails the whole.
 */
import {
  arrayCodec,
  codecApi,
  intCodec,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'

export const LineupEntry = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    number: optional(intCodec),
    position: optional(stringCodec),
  }),
)
export type LineupEntry = TypeOf<typeof LineupEntry>

export const Lineup = codecApi(
  struct({
    starting: required(arrayCodec(LineupEntry.codec)),
    bench: required(arrayCodec(LineupEntry.codec)),
  }),
)
export type Lineup = TypeOf<typeof Lineup>

export const Lineups = codecApi(struct({ home: optional(Lineup.codec), away: optional(Lineup.codec) }))
export type Lineups = TypeOf<typeof Lineups>
