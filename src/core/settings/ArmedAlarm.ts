import { withoutUndefined } from '../base/values'
import {
  boolCodec,
  codecApi,
  intCodec,
  lenient,
  lenientDefault,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'

const alarm = codecApi(
  struct({
    eventId: required(stringCodec),
    leadMinutes: required(intCodec),
    armedAt: required(isoCodec),
    snoozes: required(intCodec),
    /** When it rang, or was found to have been missed. */
    firedAt: optional(isoCodec),
    dismissedAt: optional(isoCodec),
    snoozedUntil: lenient(isoCodec),
    /** The match's scheduled start as last seen. */
    startTime: lenient(isoCodec),
    /** Made by a follow's "Alarm for every match", or treated so since the person turned it off. */
    fromFollow: lenientDefault(boolCodec, () => false),
  }),
)

/** The person's wish to be woken for one match, with what happened to it since. */
export type ArmedAlarm = TypeOf<typeof alarm>

export const ArmedAlarm = {
  ...alarm,

  make: (fields: Omit<ArmedAlarm, 'fromFollow'> & { fromFollow?: boolean }): ArmedAlarm =>
    withoutUndefined({ ...fields, fromFollow: fields.fromFollow ?? false }),

  /** A done alarm rings no more, unless its match is put off after it rang and nobody dismissed it. */
  isDone: ({ firedAt, dismissedAt, snoozedUntil }: ArmedAlarm): boolean =>
    dismissedAt !== undefined || (firedAt !== undefined && snoozedUntil === undefined),
}
