import { codecApi, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { ReminderLead } from '../model/ReminderLead'

const key = codecApi(struct({ eventId: required(stringCodec), lead: required(ReminderLead.codec) }))

/** One reminder: a match at one lead. */
export type ReminderKey = TypeOf<typeof key>

export const ReminderKey = {
  ...key,
  /** Match ids hold colons: the minutes stand after the last one. */
  identifier: ({ eventId, lead }: ReminderKey): string => `rem:${eventId}:${lead.minutes}`,
  equals: (a: ReminderKey, b: ReminderKey): boolean =>
    a.eventId === b.eventId && ReminderLead.equals(a.lead, b.lead),
}
