import { arrayCodec, codecApi, required, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { ReminderKey } from './ReminderKey'

/** A request pending with the notifier: one reminder, or several announced together. */
export const ScheduledReminder = codecApi(
  struct({ fireDate: required(isoCodec), members: required(arrayCodec(ReminderKey.codec)) }),
)
export type ScheduledReminder = TypeOf<typeof ScheduledReminder>
