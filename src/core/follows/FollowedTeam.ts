/*
 * Reads, writes and builds a followed team. Decoding does the work of bringing older rows up to
 * the present shape, drawing missing alert kinds from the sport and a missing reminder from the
 * kinds.
 */
import { withoutUndefined } from '../base/values'
import {
  boolCodec,
  codecApi,
  lenient,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { AlertKind } from '../model/AlertKind'
import { AlertLevel } from '../model/AlertLevel'
import { AlertLevelResolution } from '../model/AlertLevelResolution'
import { ReminderRule } from '../model/ReminderRule'
import { Sport } from '../model/Sport'
import { alertKindsField, holdsStartingSoon, reminderField } from './followFields'

/**
 * Without a `reminder` member, kinds of `['kickoff']` give the rule off, while kinds with
 * `'startingSoon'`, or no kinds at all, give undefined, which inherits the default.
 */
const team = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    shortName: optional(stringCodec),
    sport: required(Sport.codec),
    /** The slug of the esports title. */
    title: optional(stringCodec),
    alertKinds: alertKindsField(AlertKind.defaults),
    calendar: optional(boolCodec),
    reminder: reminderField((row) =>
      Array.isArray(row.alertKinds) && !holdsStartingSoon(row) ? ReminderRule.off : undefined,
    ),
    /** A name of the sound catalogue. */
    sound: lenient(stringCodec),
    /** Without one, the follow takes its sport's level. */
    level: lenient(AlertLevel.codec),
  }),
)
export type FollowedTeam = TypeOf<typeof team>

export const FollowedTeam = {
  ...team,
  // Only the codec knows the sport's default kinds; here the caller has to pass `alertKinds`.
  make: (fields: FollowedTeam): FollowedTeam => withoutUndefined(fields),
  effectiveLevel: AlertLevelResolution.teamEffectiveLevel,
}
