import { FollowsState } from '../follows/FollowsState'
import type { UnmatchedFollow } from '../follows/UnmatchedFollow'
import { PackCopy } from './PackCopy'
import type { PackEntry } from './PackEntry'

/** What adding a pack would do, for the person to review first. */
export interface PackPreview {
  title: string
  /** What will be followed, in the pack's order. */
  entries: PackEntry[]
  /** What will wait to be followed again by name. */
  refollow: UnmatchedFollow[]
  /** How many follows this version leaves out. */
  skipped: number
  /** The ids that nothing could name. */
  unresolved: string[]
}

export const PackPreview = {
  refollowLine: ({ refollow }: PackPreview): string | undefined => PackCopy.refollowLine(refollow.length),

  /** The number on the button: what is not followed yet, and what will wait. */
  addCount({ entries, refollow }: PackPreview, follows: FollowsState): number {
    const fresh = entries.filter((entry) => !FollowsState.isFollowing(follows, entry))
    return new Set(fresh.map(({ id }) => id)).size + refollow.length
  },
}
