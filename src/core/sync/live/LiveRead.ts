import { AlertContext } from '../../alerts/AlertContext'
import { secondsBetween } from '../../base/instants'
import { FollowsState } from '../../follows/FollowsState'
import { EntityID } from '../../model/EntityID'
import type { Event } from '../../model/Event'
import { CatchUp } from '../../shield/CatchUp'
import { type AnsweredQuery, LiveQuery } from '../../snapshot/LiveQuery'
import { describe, isCancellation } from '../failures'
import { PlayerFollowFilter } from '../PlayerFollowFilter'
import { isForeign, sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import { LateResults } from './LateResults'
import { type Recovery, VanishedMatches } from './VanishedMatches'

/** What the service said of everything that may be in play. */
export interface LiveAnswer {
  readonly answered: AnsweredQuery
  /** Every copy that came. */
  readonly returned: readonly Event[]
  /** Those that concern the person. */
  readonly current: readonly Event[]
  /** The matches of the live answer itself, without those that were looked up by their ids. */
  readonly liveIds: ReadonlySet<string>
}

interface Question {
  readonly query: LiveQuery
  // Why it names matches beside those that are followed and may be in play.
  readonly pinned: readonly string[]
  /** Match night's and the stream window's. */
  readonly open: readonly string[]
  readonly watchLater: readonly string[]
  /** They have ended, but their result may still come. */
  readonly ended: readonly Event[]
}

/** Seconds for which matches that can't be read may hold back every alert. */
const recoveryGiveUp = 900

/** Seconds on end for which answers older than the last one are passed over. */
const lagTolerance = 120

/** The one question of each tick about what is live. */
export class LiveRead {
  private readonly vanished: VanishedMatches
  private readonly lateResults: LateResults
  private recoveryFailingSince?: number
  private laggingSince?: number

  constructor(private readonly parts: SyncParts) {
    this.vanished = new VanishedMatches(parts)
    this.lateResults = new LateResults(parts)
  }

  forgetFailures(): void {
    this.recoveryFailingSince = undefined
  }

  /** Nothing after a failure or an outdated answer: then nothing may be compared with the last one either. */
  async read(task: SyncTask, now: number): Promise<LiveAnswer | undefined> {
    const { state } = this.parts
    const question = this.question(now)
    try {
      const answer = LiveQuery.isEmpty(question.query)
        ? await this.nothingToAsk(task, question, now)
        : await this.ask(task, question, now)
      if (answer) this.forgetFailures()
      return answer
    } catch (error) {
      if (isCancellation(error)) throw error
      state.lastError = describe(error)
      state.isStale = true
      return undefined
    }
  }

  private question(now: number): Question {
    const { settings, snapshot, streamWindow, follows, matches } = this.parts
    const { pinnedEventIds: pinned, matchNight } = settings.settings
    const { baseline, catchUpCopies } = snapshot.state
    const open = [streamWindow?.openEventId, matchNight?.eventId].filter((id) => id !== undefined)
    const watchLater = CatchUp.liveQueryIds(settings.effective.shield, baseline, catchUpCopies)
    const ended = this.lateResults.awaited(now)
    const query = LiveQuery.make(
      FollowsState.participantIds(follows.active),
      FollowsState.competitionIds(follows.active),
      matches.all,
      now,
      [...pinned, ...open, ...watchLater],
      matches.followedQueryIds(now),
    )
    return { query: LiveQuery.withLast(query, ended), pinned, open, watchLater, ended }
  }

  private async nothingToAsk(task: SyncTask, { query }: Question, now: number): Promise<LiveAnswer> {
    const { service, state, log } = this.parts
    state.applyLive({ data: [], updatedAt: now, stale: false, sources: [] })
    if (service.requestsThisTick === 0) {
      // Any answer tells which kinds of artwork are served.
      await service.read(
        task,
        (client) => client.sports(),
        (error) => log(`Artwork kinds check failed: ${describe(error)}`),
      )
    }
    return { answered: { query, updatedAt: now }, returned: [], current: [], liveIds: new Set() }
  }

  private async ask(task: SyncTask, question: Question, now: number): Promise<LiveAnswer | undefined> {
    const { service, state, follows, snapshot, matches } = this.parts
    const { query, pinned, watchLater, ended } = question
    const ofSameSource = sourceGuard(follows)
    const envelope = await service.fetch(task, (client) => client.live(query.events, query.teams))
    const { updatedAt } = envelope
    if (this.isOutdated({ query, updatedAt }, now)) return undefined
    const usable = () =>
      isForeign(envelope, follows)
        ? envelope.data.filter(({ id }) => !EntityID.isFootball(id))
        : ofSameSource(envelope.data)
    const recovery = await this.recover(task, usable(), query, now)

    const rows = matches.sharing(usable())
    // A match doesn't end for one answer that may be wrong.
    const held = isForeign(envelope, follows)
      ? state.liveEvents.filter(({ id }) => EntityID.isFootball(id))
      : []
    const isKept = PlayerFollowFilter.keep(follows.active, snapshot.state.playerStatus, pinned)
    const isShown = this.showing(question, rows)
    const shown = rows.filter((match) => isShown(match) && isKept(match))
    state.applyLive({ ...envelope, data: [...shown, ...held] })
    if (recovery.failure !== undefined) {
      this.recoveryFailingSince ??= now
      throw recovery.failure
    }

    const listed = [...rows, ...held, ...recovery.copies]
    const dropped = await this.lateResults.readDropped(task, query, ended, listed, now)
    const returned = [...rows, ...ofSameSource([...recovery.copies, ...dropped])]
    const later = new Set(watchLater)
    // What a foreign answer says of football isn't taken, so it makes no right one outdated.
    const takenAt = isForeign(envelope, follows) ? (snapshot.state.answered?.updatedAt ?? 0) : updatedAt
    return {
      answered: { query, updatedAt: takenAt },
      returned,
      current: returned.filter((match) => later.has(match.id) || isKept(match)),
      liveIds: new Set([...rows, ...held].map(({ id }) => id)),
    }
  }

  /** One of several servers may lag behind the others: what it takes back has happened all the same. */
  private isOutdated({ query, updatedAt }: AnsweredQuery, now: number): boolean {
    const { answered: last } = this.parts.snapshot.state
    const isOlder = last !== undefined && updatedAt < last.updatedAt && LiveQuery.equals(query, last.query)
    this.laggingSince = isOlder ? (this.laggingSince ?? now) : undefined
    return this.laggingSince !== undefined && secondsBetween(now, this.laggingSince) < lagTolerance
  }

  private async recover(
    task: SyncTask,
    rows: readonly Event[],
    query: LiveQuery,
    now: number,
  ): Promise<Recovery> {
    const { snapshot, log } = this.parts
    if (!AlertContext.isAway({ now, lastTickAt: snapshot.state.lastLiveTickAt })) return { copies: [] }
    const since = this.recoveryFailingSince
    const givesUp = since !== undefined && secondsBetween(now, since) >= recoveryGiveUp
    if (givesUp) log('Away recovery still failing after 15 min; skipping the failing events')
    const returnedIds = new Set(rows.map(({ id }) => id))
    return this.vanished.recoverVanished(task, returnedIds, query, now, givesUp)
  }

  /** A match that was asked about for the results shield alone shows nowhere. */
  private showing({ pinned, open, watchLater }: Question, rows: readonly Event[]) {
    const hidden = new Set(watchLater)
    for (const id of [...pinned, ...open]) hidden.delete(id)
    if (hidden.size === 0) return () => true
    for (const { id } of this.parts.matches.followed(rows)) hidden.delete(id)
    return ({ id }: Event) => !hidden.has(id)
  }
}
