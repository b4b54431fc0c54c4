import { AlertContext } from '../../alerts/AlertContext'
import { compareTuples } from '../../base/compareTuples'
import { isPast } from '../../base/instants'
import { FollowsState } from '../../follows/FollowsState'
import { Event, Phase } from '../../model/Event'
import type { BySport } from '../../model/Sport'
import { LiveQuery } from '../../snapshot/LiveQuery'
import { PlayDays } from '../../snapshot/PlayDays'
import { SnapshotState } from '../../snapshot/SnapshotState'
import { SECOND } from '../../time/iso'
import { describe, isTransientRecoveryError } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import { DroppedReader } from './DroppedReader'

/** Of one sport in one tick: each failure may take a while, and every alert waits for it. */
const maxFailures = 3

/** Seconds from one read to the next of what was left, and of a match among it that can't be read. */
const leftInterval = 60
const retryInterval = 900

export interface Recovery {
  copies: Event[]
  /** Those of which nothing came, which are left to later ticks. */
  unread: ReadonlySet<string>
  /** What stopped it: the rest has to wait for another try. */
  failure?: unknown
}

/** What came of a match, if anything did. */
interface Reading {
  at: number
  copy?: Event
  /** Another try may help. */
  failure?: unknown
}

/** Reads the matches that left the live list, or never were on it, while nobody saw them end. */
export class VanishedMatches {
  private readonly dropped: DroppedReader
  /** By match, until an answer is taken in: a tick that is cut short or fails doesn't begin again. */
  private readonly readings = new Map<string, Reading>()
  private readingsSince = ''
  /** By match, when it was last read in vain. */
  private readonly triedAt = new Map<string, number>()
  private leftReadAt = 0

  constructor(private readonly parts: SyncParts) {
    this.dropped = new DroppedReader(parts)
  }

  /** Those that ended while nobody looked. Nobody waits a second time for one that was given up. */
  async recoverVanished(
    task: SyncTask,
    returnedIds: ReadonlySet<string>,
    query: LiveQuery,
    now: number,
    skipsTransient: boolean,
  ): Promise<Recovery> {
    const { unread } = this.parts.snapshot.state
    const open = this.candidates(returnedIds, query, now)
    const isNew = ({ id }: Event) => !unread.has(id)
    return this.readEach(task, open, isNew, now, skipsTransient)
  }

  /** Those that were left to later ticks. */
  async readLeft(
    task: SyncTask,
    returnedIds: ReadonlySet<string>,
    query: LiveQuery,
    now: number,
  ): Promise<Recovery> {
    const { unread } = this.parts.snapshot.state
    if (unread.size === 0) return { copies: [], unread }
    const left = this.candidates(returnedIds, query, now).filter(({ id }) => unread.has(id))
    const isTime = isPast(this.leftReadAt, leftInterval, now)
    if (isTime) this.leftReadAt = now
    const isDue = ({ id }: Event) => isTime && isPast(this.triedAt.get(id) ?? 0, retryInterval, now)
    return this.readEach(task, left, isDue, now, true)
  }

  private async readEach(
    task: SyncTask,
    matches: readonly Event[],
    isDue: (match: Event) => boolean,
    now: number,
    skipsTransient: boolean,
  ): Promise<Recovery> {
    this.forgetTaken()
    const copies: Event[] = []
    const unread = new Set<string>()
    const failures: BySport<number> = {}
    for (const match of matches) {
      const { id, sport, status } = match
      const failed = failures[sport] ?? 0
      if (failed === maxFailures || !isDue(match)) {
        unread.add(id)
        continue
      }
      const { copy, failure } = await this.read(task, id, now)
      if (failure !== undefined) {
        if (!skipsTransient) return { copies, unread, failure }
        this.logSkipped(id, failure)
        failures[sport] = failed + 1
      }
      if (copy && copy.status.phase !== status.phase && !isFromBefore(copy, match, now)) {
        copies.push(copy)
      } else if (failure !== undefined || Phase.isInPlay(status.phase)) {
        // What has come of it, a later tick will tell.
        unread.add(id)
        if (!copy) this.triedAt.set(id, now)
      }
    }
    return { copies, unread }
  }

  private forgetTaken(): void {
    const { snapshot, follows } = this.parts
    // Another source of football gives the ids to other matches.
    const since = `${snapshot.state.lastLiveTickAt} ${follows.state.footballGeneration}`
    if (since !== this.readingsSince) this.readings.clear()
    this.readingsSince = since
  }

  private async read(task: SyncTask, id: string, now: number): Promise<Reading> {
    const known = this.readings.get(id)
    if (known && isLasting(known, now)) return known
    const reading: Reading = { at: now }
    reading.copy = await this.parts.service.read(
      task,
      (client) => client.event(id),
      (error) => {
        if (isTransientRecoveryError(error, id)) reading.failure = error
        else this.logSkipped(id, error)
      },
    )
    if (reading.failure === undefined) this.readings.set(id, reading)
    return reading
  }

  private logSkipped(id: string, error: unknown): void {
    this.parts.log(`Away recovery skipped ${id}: ${describe(error)}`)
  }

  /** Those of followed teams first, those called off last: the likelier results are told first. */
  private candidates(returnedIds: ReadonlySet<string>, query: LiveQuery, now: number): Event[] {
    const { matches, follows } = this.parts
    const open = matches.all
      .filter(({ id, status, startTime }) => {
        return status.phase !== 'finished' && !returnedIds.has(id) && startTime <= now
      })
      .filter((match) => now - PlayDays.lastStart(match) <= SnapshotState.retention * SECOND)
    const followed = new Set(matches.followed(open))
    const teams = FollowsState.participantIds(follows.active)
    const order = (match: Event) => [
      Number(isCalledOff(match)),
      Number(!Event.isOf(match, teams)),
      match.startTime,
      match.id,
    ]
    return open
      .filter((match) => followed.has(match) || LiveQuery.covers(query, match))
      .sort((a, b) => compareTuples(order(a), order(b)))
  }

  /** Those that the list dropped while they were played, as when one is called off. */
  async readPlayed(
    task: SyncTask,
    query: LiveQuery,
    listedIds: ReadonlySet<string>,
    now: number,
  ): Promise<Event[]> {
    const { matches, snapshot } = this.parts
    const played = matches.all
      .filter(({ id }) => !snapshot.state.unread.has(id))
      .filter((match) => Phase.isInPlay(match.status.phase) && LiveQuery.covers(query, match))
      .filter((match) => LiveQuery.isWindowOpen(match, now) && !listedIds.has(match.id))
    return this.dropped.read(task, played, now)
  }
}

/** A match in play whose start lies behind isn't to be played: that copy is older. */
function isFromBefore(copy: Event, { status }: Event, now: number): boolean {
  return Phase.isInPlay(status.phase) && copy.status.phase === 'scheduled' && copy.startTime <= now
}

function isCalledOff({ status: { phase } }: Event): boolean {
  return phase === 'postponed' || phase === 'cancelled'
}

/** A result stands; what else was read of a match is soon out of date. */
function isLasting({ at, copy }: Reading, now: number): boolean {
  return copy?.status.phase === 'finished' || !isPast(at, AlertContext.awayThreshold, now)
}
