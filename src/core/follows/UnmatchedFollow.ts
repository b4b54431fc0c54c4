import { withoutUndefined } from '../base/values'
import { codecApi, enumCodec, optional, required, stringCodec, struct, type TypeOf } from '../json/codec'
import { Sport } from '../model/Sport'
import { ShortName } from '../renderers/ShortName'

export const allUnmatchedFollowKind = ['team', 'competition', 'player'] as const

export const UnmatchedFollowKind = codecApi(enumCodec(allUnmatchedFollowKind))
export type UnmatchedFollowKind = TypeOf<typeof UnmatchedFollowKind>

const entry = codecApi(
  struct({
    kind: required(UnmatchedFollowKind.codec),
    /** Its id under the football data source it was followed from. */
    oldId: required(stringCodec),
    name: required(stringCodec),
    sport: required(Sport.codec),
    title: optional(stringCodec),
  }),
)

/** A follow that waits under "Needs re-follow", with the name by which it can be followed again. */
export type UnmatchedFollow = TypeOf<typeof entry>

export const UnmatchedFollow = {
  ...entry,
  make: (fields: UnmatchedFollow): UnmatchedFollow => withoutUndefined(fields),
  id: ({ kind, oldId }: Pick<UnmatchedFollow, 'kind' | 'oldId'>): string => `${kind}:${oldId}`,

  /** Whether following this name settles the entry. */
  isRefollowed: (waiting: UnmatchedFollow, kind: UnmatchedFollowKind, name: string, sport: Sport): boolean =>
    waiting.kind === kind && waiting.sport === sport && ShortName.key(waiting.name) === ShortName.key(name),
}
