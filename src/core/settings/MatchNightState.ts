import { withoutUndefined } from '../base/values'
import {
  boolCodec,
  codecApi,
  lenient,
  lenientDefault,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'

const state = codecApi(
  struct({
    eventId: required(stringCodec),
    /** The person asked for the stream at kick-off. */
    openStream: required(boolCodec),
    startedAt: required(isoCodec),
    streamOpenedAt: lenient(isoCodec),
    shortcutRanAt: lenient(isoCodec),
    fullTimeSeenAt: lenient(isoCodec),
    /** Match night armed the match's alarm itself. */
    armedAlarm: lenientDefault(boolCodec, () => false),
  }),
)

/** The match night in progress, and what it has done already. */
export type MatchNightState = TypeOf<typeof state>

export const MatchNightState = {
  ...state,
  make: (fields: Omit<MatchNightState, 'armedAlarm'> & { armedAlarm?: boolean }): MatchNightState =>
    withoutUndefined({ ...fields, armedAlarm: fields.armedAlarm ?? false }),
}
