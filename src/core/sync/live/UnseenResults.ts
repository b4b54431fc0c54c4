import { AlertContext } from '../../alerts/AlertContext'
import { isPast } from '../../base/instants'
import { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'
import { PlayDays } from '../../snapshot/PlayDays'
import { SnapshotState } from '../../snapshot/SnapshotState'
import { SECOND } from '../../time/iso'
import type { SyncParts } from '../SyncParts'

/** Seconds within which every list has come after an absence. */
const readingTime = 3600
/** Seconds from one look to the next: what comes list by list is summed up together. */
const lookInterval = 600

interface Absence {
  began: number
  ended: number
  /** What is followed later has missed nothing. */
  isFollowed: (match: Event) => boolean
}

/** The results of an absence of whose matches nobody knew before. Only lists tell of them. */
export class UnseenResults {
  private absence?: Absence
  private lookedAt = 0

  constructor(private readonly parts: Pick<SyncParts, 'matches' | 'snapshot' | 'follows'>) {}

  /** Those that may not have been told yet. */
  read(now: number): Event[] {
    const { matches, snapshot, follows } = this.parts
    const { lastLiveTickAt, referenceOnly } = snapshot.state
    if (this.absence && isPast(this.absence.ended, readingTime, now)) this.absence = undefined
    const isBack = lastLiveTickAt !== undefined && AlertContext.isAway({ now, lastTickAt: lastLiveTickAt })
    if (isBack) {
      const began = this.absence?.began ?? lastLiveTickAt
      this.absence = { began, ended: now, isFollowed: FollowsState.reader(follows.active) }
    }
    const isDue = isBack || isPast(this.lookedAt, lookInterval, now)
    if (!this.absence || !isDue) return []
    this.lookedAt = now
    const { began, ended, isFollowed } = this.absence
    return matches.all
      .filter(({ id, status }) => status.phase === 'finished' && referenceOnly.has(id))
      .filter(({ startTime }) => startTime > began && startTime <= ended)
      .filter((match) => now - PlayDays.lastStart(match) <= SnapshotState.retention * SECOND)
      .filter(isFollowed)
  }
}
