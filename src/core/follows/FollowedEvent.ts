/*
 * Keeps a followed match as a small record of its own, so its names and start stay known without
 * the event they came from. `from` reduces an event to that record and hands it to `make`, which
 * settles the postponed flag and strips undefined members.
 */
import { withoutUndefined } from '../base/values'
import {
  boolCodec,
  codecApi,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
  withDefault,
} from '../json/codec'
import { isoCodec } from '../json/isoCodec'
import type { Event } from '../model/Event'
import { Sport } from '../model/Sport'
import { Formula1Renderer } from '../renderers/Formula1Renderer'
import { RenderText } from '../text/RenderText'

const match = codecApi(
  struct({
    id: required(stringCodec),
    sport: required(Sport.codec),
    title: optional(stringCodec),
    homeName: required(stringCodec),
    awayName: required(stringCodec),
    startTime: required(isoCodec),
    isPostponed: withDefault(boolCodec, () => false),
    /** Its bell has followed the match, and unfollows it when it is turned off. */
    onlyReminds: optional(boolCodec),
  }),
)

/** A single followed match, as last seen: it outlives the service's copy. */
export type FollowedEvent = TypeOf<typeof match>

export const FollowedEvent = {
  ...match,

  // The flag is set after the spread, so an explicit undefined from the caller also ends as false.
  make: (fields: Omit<FollowedEvent, 'isPostponed'> & { isPostponed?: boolean }): FollowedEvent =>
    withoutUndefined({ ...fields, isPostponed: fields.isPostponed ?? false }),

  from(copy: Event): FollowedEvent {
    const { id, sport, title, startTime, home, away, status } = copy
    // A session has no two sides, yet the struct requires both names: its title fills the home
    // name and the away name stays empty. Elsewhere a side that is not known yet gets the
    // undecided text.
    const names =
      sport === 'formula-1'
        ? { homeName: Formula1Renderer.sessionTitle(copy), awayName: '' }
        : { homeName: home?.name ?? RenderText.undecided, awayName: away?.name ?? RenderText.undecided }
    return FollowedEvent.make({
      id,
      sport,
      title,
      ...names,
      startTime,
      isPostponed: status.phase === 'postponed',
    })
  },
}
