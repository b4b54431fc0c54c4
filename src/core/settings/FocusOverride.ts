import { withoutUndefined } from '../base/values'
import { boolCodec, codecApi, optional, required, struct, type TypeOf } from '../json/codec'
import { Sport } from '../model/Sport'
import { ScoresChoice } from './ScoresChoice'

const override = codecApi(
  struct({
    scores: optional(ScoresChoice.codec),
    /** Alerts while a match is on stop; reminders still come. */
    remindersOnly: required(boolCodec),
    muteSport: optional(Sport.codec),
  }),
)

/** What is in force over the person's own choices while it is stored. */
export type FocusOverride = TypeOf<typeof override>

export const FocusOverride = {
  ...override,

  /** None for an override that would change nothing. */
  make(scores?: ScoresChoice, remindersOnly = false, muteSport?: Sport): FocusOverride | undefined {
    if (scores === undefined && !remindersOnly && muteSport === undefined) return undefined
    return withoutUndefined({ scores, remindersOnly, muteSport })
  },
}
