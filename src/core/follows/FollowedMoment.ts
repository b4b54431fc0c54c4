import { withoutUndefined } from '../base/values'
import {
  arrayCodec,
  boolCodec,
  codecApi,
  enumCodec,
  lenient,
  lenientDefault,
  optional,
  required,
  stringCodec,
  struct,
  type TypeOf,
} from '../json/codec'
import { EntityID } from '../model/EntityID'
import { reminderField } from './followFields'

export const allFollowMomentKind = ['grandFinals', 'derbies', 'nationalTeams', 'topTier'] as const

const kind = codecApi(enumCodec(allFollowMomentKind))
export type FollowMomentKind = TypeOf<typeof kind>

const words: Record<FollowMomentKind, { title: string; chip: string }> = {
  grandFinals: { title: 'Grand finals', chip: 'Final' },
  derbies: { title: 'Derbies', chip: 'Derby' },
  nationalTeams: { title: 'National teams', chip: 'National' },
  topTier: { title: 'Top tier', chip: 'Top tier' },
}

export const FollowMomentKind = {
  ...kind,
  title: (value: FollowMomentKind): string => words[value].title,
  /** Marks a moment's match in My Week. */
  chip: (value: FollowMomentKind): string => words[value].chip,
}

const moment = codecApi(
  struct({
    kind: required(FollowMomentKind.codec),
    /** An esports title, a team or player, a country code, or "football" or "esports", as the kind has it. */
    scope: required(stringCodec),
    name: required(stringCodec),
    calendar: optional(boolCodec),
    reminder: reminderField(),
    sound: lenient(stringCodec),
    /** The moment's matches as the service last listed them. */
    eventIds: lenientDefault(arrayCodec(stringCodec), () => []),
  }),
)

/** A kind of match that the person follows: the derbies of a team, the top tier of a sport. */
export type FollowedMoment = TypeOf<typeof moment>

function id(moment: FollowedMoment): string
function id(kind: FollowMomentKind, scope?: string): string
function id(momentOrKind: FollowedMoment | FollowMomentKind, scope = ''): string {
  if (typeof momentOrKind === 'string') return `${momentOrKind}:${scope}`
  return `${momentOrKind.kind}:${momentOrKind.scope}`
}

export const FollowedMoment = {
  ...moment,
  id,

  make: (fields: Omit<FollowedMoment, 'eventIds'> & { eventIds?: string[] }): FollowedMoment =>
    withoutUndefined({ ...fields, eventIds: fields.eventIds ?? [] }),

  /** What an id's kind is taken over; the scope may hold colons of its own. */
  scope(momentId: string): string | undefined {
    const colon = momentId.indexOf(':')
    return colon < 0 ? undefined : momentId.slice(colon + 1)
  },

  sport({ kind, scope }: Pick<FollowedMoment, 'kind' | 'scope'>): 'football' | 'esports' {
    const isEsports =
      kind === 'grandFinals' ||
      (kind === 'topTier' && scope === 'esports') ||
      (kind === 'derbies' && EntityID.sport(scope) === 'esports')
    return isEsports ? 'esports' : 'football'
  },
}
