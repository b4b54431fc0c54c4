import { sameValue } from '../base/values'
import { arrayCodec, codecApi, required, struct, type TypeOf } from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import { ReminderKey } from './ReminderKey'

const request = codecApi(
  struct({ fireDate: required(isoCodec), members: required(arrayCodec(ReminderKey.codec)) }),
)

/** A request pending with the notifier: one reminder, or several announced together. */
export type ScheduledReminder = TypeOf<typeof request>

export const ScheduledReminder = {
  ...request,
  equals: (a: ScheduledReminder, b: ScheduledReminder): boolean => sameValue(a, b),
}
