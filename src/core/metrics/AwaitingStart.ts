import { boolCodec, codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { ReminderLead } from '../model/ReminderLead'
import { Sport } from '../model/Sport'

/** A fired reminder whose match has yet to begin, which will tell how exact it was. */
export const AwaitingStart = codecApi(
  struct({
    eventId: required(stringCodec),
    sport: required(Sport.codec),
    lead: required(ReminderLead.codec),
    fireDate: required(isoCodec),
    /** The start that the match had when the reminder fired. */
    startTime: required(isoCodec),
    bundled: required(boolCodec),
  }),
)
export type AwaitingStart = TypeOf<typeof AwaitingStart>
