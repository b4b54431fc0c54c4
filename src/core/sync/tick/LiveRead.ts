import { AlertContext } from '../../alerts/AlertContext'
import { secondsBetween } from '../../base/instants'
import { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'
import { CatchUp } from '../../shield/CatchUp'
import { describe, isCancellation } from '../failures'
import { LiveQuery } from '../LiveQuery'
import { PlayerFollowFilter } from '../PlayerFollowFilter'
import { sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import { type Recovery, VanishedMatches } from './VanishedMatches'

/** What the service said of everything that may be in play. */
export interface LiveAnswer {
  /** Every copy that came. */
  readonly returned: readonly Event[]
  /** Those that concern the person. */
  readonly current: readonly Event[]
  /** The matches of the live answer itself, without those that were looked up after an absence. */
  readonly liveIds: ReadonlySet<string>
}

/** The matches that are asked about beside the followed ones. */
interface Extras {
  readonly pinned: readonly string[]
  /** Match night's and the stream window's. */
  readonly open: readonly string[]
  readonly watchLater: readonly string[]
}

/** Seconds for which matches that can't be read may hold back every alert. */
const recoveryGiveUp = 900

/** The one question of each tick about what is live. */
export class LiveRead {
  private readonly vanished: VanishedMatches
  private recoveryFailingSince?: number

  constructor(private readonly parts: SyncParts) {
    this.vanished = new VanishedMatches(parts)
  }

  forgetFailures(): void {
    this.recoveryFailingSince = undefined
  }

  /** Nothing after a failure: then nothing may be compared with the last answer either. */
  async read(task: SyncTask, now: number): Promise<LiveAnswer | undefined> {
    const { state, matches } = this.parts
    const extras = this.extras()
    const query = this.query(extras, now)
    try {
      const answer = LiveQuery.isEmpty(query)
        ? await this.nothingToAsk(task, now)
        : await this.ask(task, query, extras, now)
      this.forgetFailures()
      matches.answered = query
      return answer
    } catch (error) {
      if (isCancellation(error)) throw error
      state.lastError = describe(error)
      state.isStale = true
      return undefined
    }
  }

  private extras(): Extras {
    const { settings, snapshot, streamWindow } = this.parts
    const { pinnedEventIds: pinned, matchNight } = settings.settings
    const { baseline, catchUpCopies } = snapshot.state
    return {
      pinned,
      open: [streamWindow?.openEventId, matchNight?.eventId].filter((id) => id !== undefined),
      watchLater: CatchUp.liveQueryIds(settings.effective.shield, baseline, catchUpCopies),
    }
  }

  private query({ pinned, open, watchLater }: Extras, now: number): LiveQuery {
    const { active } = this.parts.follows
    const { matches } = this.parts
    return LiveQuery.make(
      FollowsState.participantIds(active),
      FollowsState.competitionIds(active),
      matches.all,
      now,
      [...pinned, ...open, ...watchLater],
      matches.followedQueryIds(now),
    )
  }

  private async nothingToAsk(task: SyncTask, now: number): Promise<LiveAnswer> {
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
    return { returned: [], current: [], liveIds: new Set() }
  }

  private async ask(task: SyncTask, query: LiveQuery, extras: Extras, now: number): Promise<LiveAnswer> {
    const { service, state, follows, snapshot } = this.parts
    const ofSameSource = sourceGuard(follows)
    const envelope = await service.fetch(task, (client) => client.live(query.events, query.teams))
    const recovery = await this.recover(task, envelope.data, query, now)

    const rows = ofSameSource(envelope.data)
    const isKept = (match: Event) =>
      PlayerFollowFilter.keep(match, follows.active, snapshot.state.playerStatus, extras.pinned)
    const isShown = this.showing(extras, rows)
    state.applyLive({ ...envelope, data: rows.filter((match) => isShown(match) && isKept(match)) })
    if (recovery.failure !== undefined) {
      this.recoveryFailingSince ??= now
      throw recovery.failure
    }

    const returned = [...rows, ...ofSameSource(recovery.copies)]
    const later = new Set(extras.watchLater)
    return {
      returned,
      current: returned.filter((match) => later.has(match.id) || isKept(match)),
      liveIds: new Set(rows.map(({ id }) => id)),
    }
  }

  private async recover(
    task: SyncTask,
    rows: readonly Event[],
    query: LiveQuery,
    now: number,
  ): Promise<Recovery> {
    const { snapshot, log } = this.parts
    const { lastLiveTickAt } = snapshot.state
    const isAway =
      lastLiveTickAt !== undefined && secondsBetween(now, lastLiveTickAt) > AlertContext.awayThreshold
    if (!isAway) return { copies: [] }
    const since = this.recoveryFailingSince
    const givesUp = since !== undefined && secondsBetween(now, since) >= recoveryGiveUp
    if (givesUp) log('Away recovery still failing after 15 min; skipping the failing events')
    const returnedIds = new Set(rows.map(({ id }) => id))
    return this.vanished.recoverVanished(task, returnedIds, query, now, givesUp)
  }

  /** A match that was asked about for the results shield alone shows nowhere. */
  private showing({ pinned, open, watchLater }: Extras, rows: readonly Event[]) {
    const hidden = new Set(watchLater)
    for (const id of [...pinned, ...open]) hidden.delete(id)
    if (hidden.size === 0) return () => true
    for (const { id } of this.parts.matches.followed(rows)) hidden.delete(id)
    return ({ id }: Event) => !hidden.has(id)
  }
}
