/*
 * Reads, writes and builds a followed competition. A stored row goes through the codec, which
 * fills in the switches it lacks, while code that already holds the values goes through `make`;
 * both start the two switches at false. Which matches alert is left to the shared level
 * resolution, exposed here as `alerting`.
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
  withDefault,
} from '../json/codec'
import { AlertLevel } from '../model/AlertLevel'
import { AlertLevelResolution } from '../model/AlertLevelResolution'
import { Sport } from '../model/Sport'
import { reminderField } from './followFields'

const competition = codecApi(
  struct({
    id: required(stringCodec),
    name: required(stringCodec),
    sport: required(Sport.codec),
    title: optional(stringCodec),
    /** The two switches decide only while there is no level. */
    alertsForAllMatches: withDefault(boolCodec, () => false),
    animationsForAllMatches: withDefault(boolCodec, () => false),
    calendar: optional(boolCodec),
    reminder: reminderField(),
    sound: lenient(stringCodec),
    level: lenient(AlertLevel.codec),
  }),
)
export type FollowedCompetition = TypeOf<typeof competition>

type Switches = 'alertsForAllMatches' | 'animationsForAllMatches'

export const FollowedCompetition = {
  ...competition,
  // The caller's fields are spread last, so `alertsForAllMatches: true` replaces the false before
  // it.
  make: (
    fields: Omit<FollowedCompetition, Switches> & Partial<Pick<FollowedCompetition, Switches>>,
  ): FollowedCompetition =>
    withoutUndefined({ alertsForAllMatches: false, animationsForAllMatches: false, ...fields }),
  alerting: AlertLevelResolution.alerting,
}
