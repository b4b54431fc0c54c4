import { AlertContext } from '../../alerts/AlertContext'
import { compareTuples } from '../../base/compareTuples'
import { FollowsState } from '../../follows/FollowsState'
import { Event, Phase } from '../../model/Event'
import { LiveQuery } from '../../snapshot/LiveQuery'
import { PlayDays } from '../../snapshot/PlayDays'
import { SnapshotState } from '../../snapshot/SnapshotState'
import { SECOND } from '../../time/iso'
import type { SyncParts } from '../SyncParts'
import { lacksClassification } from './awaitedResults'

/** What the service was asked, and has live of it. */
export interface LiveList {
  readonly query: LiveQuery
  readonly rows: readonly Event[]
  /** What the last list had, in place of what can't be taken from this one. */
  readonly held: readonly Event[]
  /** They have ended, but their result may still come. */
  readonly ended: readonly Event[]
  /** The ids of those in "Watch later" whose end nobody knows. */
  readonly watchLater: readonly string[]
}

/** Why a match that the live list lacks is read by itself. */
export type Reason = 'left' | 'missed' | 'dropped' | 'unknown'

/** In seconds: how long nobody reads the match again, and how long if nothing came. */
export const pauses: Record<Reason, { readonly again: number; readonly retry: number }> = {
  /** It was missed, or ended unnoticed, and nothing has come of it yet. After an absence it waits for the next tick. */
  left: { again: 60, retry: 900 },
  /** It may have ended in the absence that is just over. While it can't be read, all news waits. */
  missed: { again: 600, retry: 600 },
  /** It was in play, or is a session without its classification: more may come of it. */
  dropped: { again: 60, retry: 60 },
  /**
   * It is in "Watch later", and no copy is kept: it was called off, or played too long ago, or the service doesn't know
   * it any more. That hardly changes within a day.
   */
  unknown: { again: 86_400, retry: 900 },
}

/** What comes of these is told as the news of an absence. */
export function isOfAbsence(reason: Reason): boolean {
  return reason === 'left' || reason === 'missed'
}

type Parts = Pick<SyncParts, 'matches' | 'follows' | 'snapshot'>

/** A match that may have gone on though the live list lacks it. */
export interface UnlistedMatch {
  readonly id: string
  /** The stored copy. */
  readonly match?: Event
  readonly reason: Reason
}

export const UnlistedMatch = {
  /** Those of an absence first, and of them the likelier results. */
  find({ matches, follows, snapshot }: Parts, list: LiveList, now: number): UnlistedMatch[] {
    const { query, rows, held, ended, watchLater } = list
    const { unread, lastLiveTickAt } = snapshot.state
    const isBack = AlertContext.isAway({ now, lastTickAt: lastLiveTickAt })
    const isFollowed = FollowsState.reader(follows.active)
    // After a longer absence this very tick lets the copy go.
    const isKept = (match: Event) => now - PlayDays.lastStart(match) <= SnapshotState.retention * SECOND
    const mayHaveEnded = (match: Event) =>
      match.status.phase !== 'finished' &&
      isKept(match) &&
      (LiveQuery.covers(query, match) || isFollowed(match))
    const mayBePlayed = (match: Event) =>
      Phase.isInPlay(match.status.phase) &&
      LiveQuery.covers(query, match) &&
      LiveQuery.isWindowOpen(match, now)
    const heldIds = new Set(held.map(({ id }) => id))
    const reasonOf = (match: Event): Reason | undefined => {
      if (unread.has(match.id) && mayHaveEnded(match)) return 'left'
      if (isBack && match.startTime <= now && mayHaveEnded(match)) return 'missed'
      if (heldIds.has(match.id)) return undefined
      const isAwaited = ended.includes(match) && lacksClassification(match)
      return isAwaited || mayBePlayed(match) ? 'dropped' : undefined
    }
    const teams = FollowsState.participantIds(follows.active)
    const order = ({ match, reason }: Known) => [
      Number(!isOfAbsence(reason)),
      Number(Phase.isCalledOff(match.status.phase)),
      Number(!Event.isOf(match, teams)),
      match.startTime,
      match.id,
    ]
    const listed = new Set(rows.map(({ id }) => id))
    const known = matches.all
      .filter(({ id }) => !listed.has(id))
      .flatMap((match): Known[] => {
        const reason = reasonOf(match)
        return reason ? [{ id: match.id, match, reason }] : []
      })
      .sort((a, b) => compareTuples(order(a), order(b)))
    const hasCopy = (id: string) => {
      const copy = matches.copy(id)
      return copy !== undefined && isKept(copy)
    }
    const unknown = watchLater
      .filter((id) => !listed.has(id) && !hasCopy(id))
      .map((id): UnlistedMatch => ({ id, reason: 'unknown' }))
    return [...known, ...unknown]
  },
}

type Known = Required<UnlistedMatch>
