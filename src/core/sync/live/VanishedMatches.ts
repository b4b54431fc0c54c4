import { byStart } from '../../base/byStart'
import { FollowsState } from '../../follows/FollowsState'
import { Event } from '../../model/Event'
import { LiveQuery } from '../../snapshot/LiveQuery'
import { PlayDays } from '../../snapshot/PlayDays'
import { SnapshotState } from '../../snapshot/SnapshotState'
import { SECOND } from '../../time/iso'
import { describe, isTransientRecoveryError } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'

const maxLookups = 20

export interface Recovery {
  copies: Event[]
  /** What stopped it: the rest has to wait for another try. */
  failure?: unknown
}

/** Reads the matches that began and ended while nobody looked, so that no live answer holds them any more. */
export class VanishedMatches {
  constructor(private readonly parts: SyncParts) {}

  async recoverVanished(
    task: SyncTask,
    returnedIds: ReadonlySet<string>,
    query: LiveQuery,
    now: number,
    skipsTransient: boolean,
  ): Promise<Recovery> {
    const { service, log } = this.parts
    const copies: Event[] = []
    for (const stored of this.candidates(returnedIds, query, now).slice(0, maxLookups)) {
      let failure: unknown
      const copy = await service.read(
        task,
        (client) => client.event(stored.id),
        (error) => {
          if (isTransientRecoveryError(error, stored.id) && !skipsTransient) failure = error
          else log(`Away recovery skipped ${stored.id}: ${describe(error)}`)
        },
      )
      if (failure !== undefined) return { copies, failure }
      if (copy && copy.status.phase !== stored.status.phase) copies.push(copy)
    }
    return { copies }
  }

  /** Those of followed teams first, those called off last: a limit must not cost the likelier results. */
  private candidates(returnedIds: ReadonlySet<string>, query: LiveQuery, now: number): Event[] {
    const { matches, follows } = this.parts
    const teams = new Set(query.teams)
    const asked = new Set(query.events)
    const competitions = FollowsState.competitionIds(follows.active)
    const open = matches.all
      .filter(({ id, status, startTime }) => {
        return status.phase !== 'finished' && !returnedIds.has(id) && startTime <= now
      })
      .filter((match) => now - PlayDays.lastStart(match) <= SnapshotState.retention * SECOND)
      .filter((match) => !isCalledOff(match) || LiveQuery.isWindowOpen(match, now))
      .sort(byStart)
    const isOfTeam = (match: Event) => Event.isOf(match, teams)
    const covered = [
      ...open.filter(isOfTeam),
      ...open.filter(
        (match) => !isOfTeam(match) && (asked.has(match.id) || competitions.has(match.competitionId)),
      ),
    ]
    return [...covered.filter((match) => !isCalledOff(match)), ...covered.filter(isCalledOff)]
  }
}

function isCalledOff({ status: { phase } }: Event): boolean {
  return phase === 'postponed' || phase === 'cancelled'
}
