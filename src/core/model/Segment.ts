import {
  codecApi,
  enumCodec,
  intCodec,
  lenient,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { Side } from './Incident'
import { LiveStats } from './LiveStats'

export const SegmentStatus = codecApi(enumCodec(['scheduled', 'live', 'finished']))
export type SegmentStatus = TypeOf<typeof SegmentStatus>

/** Free text for each side, such as the line of a cricket innings. */
export const SegmentText = codecApi(struct({ home: optional(stringCodec), away: optional(stringCodec) }))
export type SegmentText = TypeOf<typeof SegmentText>

const segment = codecApi(
  struct({
    index: required(intCodec),
    label: required(stringCodec),
    name: optional(stringCodec),
    home: optional(intCodec),
    away: optional(intCodec),
    winnerSide: optional(Side.codec),
    status: required(SegmentStatus.codec),
    stats: optional(LiveStats.codec),
    lengthSec: lenient(intCodec),
    text: lenient(SegmentText.codec),
  }),
)
/** A period, set, map or innings of a match. */
export type Segment = TypeOf<typeof segment>

export const Segment = {
  ...segment,
  liveStats: (value: Segment): LiveStats | undefined => LiveStats.present(value.stats),
}
