import { withoutUndefined } from '../base/values'
import { UnmatchedFollowKind } from '../follows/UnmatchedFollow'
import { codecApi, lenient, optional, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { EntityID } from '../model/EntityID'
import { ReminderRule } from '../model/ReminderRule'
import { Sport } from '../model/Sport'

/** What travels in a pack: the kinds of follow that can also wait to be followed again. */
export type PackKind = UnmatchedFollowKind

export const PackKind = {
  ...UnmatchedFollowKind,

  /** The kind that an id names, as "fb:tm:42" names a team. */
  from(id: string): PackKind | undefined {
    const [prefix, middle, ...rest] = id.split(':')
    if (!prefix || rest.join(':') === '') return undefined
    if (middle === 'tm') return 'team'
    if (middle === 'lg') return 'competition'
    if (middle !== 'pl') return undefined
    // A tennis player is himself a side, followed as a team.
    return EntityID.sport(id) === 'tennis' ? 'team' : 'player'
  },
}

const entry = codecApi(
  struct({
    kind: required(PackKind.codec),
    id: required(stringCodec),
    name: required(stringCodec),
    sport: required(Sport.codec),
    /** The slug of the esports title. */
    title: optional(stringCodec),
    /** Never with a Shortcut action. */
    reminder: lenient(ReminderRule.codec),
  }),
)

/** One follow of a pack. */
export type PackEntry = TypeOf<typeof entry>

export const PackEntry = {
  ...entry,
  make: (fields: PackEntry): PackEntry => withoutUndefined(fields),
}
