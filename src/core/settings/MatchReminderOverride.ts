import { codecApi, required, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { ReminderRule } from '../model/ReminderRule'

/** A match's own rule, with its start as last known. */
export const MatchReminderOverride = codecApi(
  struct({ rule: required(ReminderRule.codec), startTime: required(isoCodec) }),
)
export type MatchReminderOverride = TypeOf<typeof MatchReminderOverride>
