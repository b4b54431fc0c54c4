import { AlertContext } from '../../alerts/AlertContext'
import { secondsBetween } from '../../base/instants'
import { lookUp } from '../../base/lookUp'
import { FollowsState } from '../../follows/FollowsState'
import { withGoalIds } from '../../happenings/withGoalIds'
import { EntityID } from '../../model/EntityID'
import type { Event } from '../../model/Event'
import { type Side, sides } from '../../model/Incident'
import type { Envelope } from '../../networking/Envelope'
import { CatchUp } from '../../shield/CatchUp'
import { type AnsweredQuery, LiveQuery } from '../../snapshot/LiveQuery'
import { describe, isCancellation } from '../failures'
import { Outages } from '../Outages'
import { PlayerFollowFilter } from '../PlayerFollowFilter'
import { isForeign, sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import { awaitedResults } from './awaitedResults'
import { UnlistedReader } from './UnlistedReader'

/** What the service said of everything that may be in play. */
export interface LiveAnswer {
  readonly answered: AnsweredQuery
  /** Every copy that came. */
  readonly returned: readonly Event[]
  /** Those that concern the person. */
  readonly current: readonly Event[]
  /** The matches of the live answer itself, without those that were looked up by their ids. */
  readonly liveIds: ReadonlySet<string>
  /** The matches of an absence of which nothing has come yet. */
  readonly unread: ReadonlySet<string>
}

type LiveEnvelope = Omit<Envelope<Event[]>, 'artwork' | 'notice'>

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

/** Seconds for which a list says what is in play. */
const listLifetime = 900

/** Seconds after the last answer for which an older one to the same question is passed over. */
const lagTolerance = 120

/** Seconds for which a cache on the way may still give an answer from before the last one. */
const cacheLifetime = 900

/** The one question of each tick about what is live. */
export class LiveRead {
  private readonly unlisted: UnlistedReader
  /** When the last list came, or the program began. */
  private listedAt: number
  readonly outages = new Outages()

  constructor(private readonly parts: SyncParts) {
    this.listedAt = parts.now()
    this.unlisted = new UnlistedReader(parts)
  }

  forgetFootball(): void {
    this.unlisted.forgetFootball()
  }

  /** Nothing after a failure or an outdated answer: then nothing may be compared with the last one either. */
  async read(task: SyncTask, now: number): Promise<LiveAnswer | undefined> {
    const { state } = this.parts
    const question = this.question(now)
    try {
      return await this.answer(task, question, now)
    } catch (error) {
      if (isCancellation(error)) throw error
      state.lastError = describe(error)
      state.isStale = true
      return undefined
    }
  }

  /**
   * What an old list has in play may be over. The service's own times don't say how long ago it came, and this
   * computer's clock may have been changed.
   */
  judgeList(): void {
    const { state, now } = this.parts
    state.isLiveListOld = Math.abs(secondsBetween(now(), this.listedAt)) > listLifetime
  }

  private question(now: number): Question {
    const { settings, snapshot, follows, matches } = this.parts
    const { pinnedEventIds: pinned } = settings.settings
    const open = matches.openIds
    const { baseline, catchUpCopies } = snapshot.state
    const watchLater = CatchUp.liveQueryIds(settings.effective.shield, baseline, catchUpCopies)
    const ended = awaitedResults(this.parts, now)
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

  private async answer(task: SyncTask, question: Question, now: number): Promise<LiveAnswer | undefined> {
    const { state, follows, snapshot, matches } = this.parts
    const { query, pinned, watchLater, ended } = question
    const ofSameSource = sourceGuard(follows)
    const isAway = AlertContext.isAway({ now, lastTickAt: snapshot.state.lastLiveTickAt })
    const envelope = await this.list(task, query, now, isAway)
    if (!envelope) return undefined
    const isOfFootball = ({ id }: Event) => EntityID.isFootball(id)
    const isUnusable = isForeign(envelope, follows)
    const usable = ofSameSource(envelope.data).filter((match) => !(isUnusable && isOfFootball(match)))
    const rows = matches.sharing(usable.map(withGoalIds))
    // A match doesn't end for one answer that may be wrong.
    const held = isUnusable ? state.liveEvents.filter(isOfFootball) : []
    const isKept = PlayerFollowFilter.keep(follows.active, snapshot.state.playerStatus, pinned)
    const isShown = this.showing(question, rows)
    const shown = [...rows.filter((match) => isShown(match) && isKept(match)), ...held]
    // Where nobody asked, nothing has been read.
    const updatedAt = LiveQuery.isEmpty(query) ? undefined : envelope.updatedAt
    const show = () => {
      state.applyLive({ ...envelope, updatedAt, data: ofSameSource(shown) })
      this.listedAt = this.parts.now()
    }
    // A list that is shown takes the last failure off the screen. While one holds up the news, it stays until that is over.
    const holdsUpNews = state.lastError !== undefined && this.unlisted.holdsUpNews(now)
    if (!holdsUpNews) show()
    const found = await this.unlisted.read(task, { query, rows, held, ended, watchLater }, now)
    if (holdsUpNews) show()
    if (found.failure !== undefined) throw found.failure

    const listed = ofSameSource([...rows, ...held])
    const returned = ofSameSource([...rows, ...found.copies])
    const later = new Set(watchLater)
    // What a foreign answer says of football isn't taken, so it makes no right one outdated. Neither does silence.
    const isTaken = !isForeign(envelope, follows) && !LiveQuery.isEmpty(query)
    return {
      answered: {
        query,
        updatedAt: isTaken ? envelope.updatedAt : (snapshot.state.answered?.updatedAt ?? 0),
      },
      returned,
      current: returned.filter((match) => later.has(match.id) || isKept(match)),
      liveIds: new Set(listed.map(({ id }) => id)),
      unread: found.unread,
    }
  }

  /** What the service has live of it, unless that is outdated. Where there is nothing to ask about, nobody asks. */
  private async list(
    task: SyncTask,
    query: LiveQuery,
    now: number,
    isAway: boolean,
  ): Promise<LiveEnvelope | undefined> {
    const { service, log } = this.parts
    if (!LiveQuery.isEmpty(query)) {
      const question = service.fetch(task, (client) => client.live(query.events, query.teams))
      const envelope = await this.outages.hear(question)
      return this.isOutdated(query, envelope, now) ? undefined : envelope
    }
    if (isAway) {
      // It has to be there at all: a match that it says nothing of is given up.
      await this.outages.hear(service.fetch(task, (client) => client.sports()))
    } else if (service.requestsThisTick === 0) {
      // Any answer tells which kinds of artwork are served.
      await service.read(
        task,
        (client) => client.sports(),
        (error) => log(`Artwork kinds check failed: ${describe(error)}`),
      )
    }
    return { data: [], updatedAt: now, stale: false, sources: [] }
  }

  /**
   * One of several servers may lag behind the others, and a cache on the way behind all of them: what they take back
   * has happened all the same.
   */
  private isOutdated(query: LiveQuery, { updatedAt, data }: LiveEnvelope, now: number): boolean {
    const { snapshot, state } = this.parts
    const { answered: last, lastLiveTickAt = now } = snapshot.state
    if (!last || updatedAt >= last.updatedAt) return false
    // An answer to another question may be older by right.
    const patience = data.some((match) => this.undoes(match))
      ? cacheLifetime
      : LiveQuery.equals(query, last.query)
        ? lagTolerance
        : 0
    // This computer's clock may have been set back.
    const age = Math.abs(secondsBetween(now, lastLiveTickAt))
    if (age >= patience) return false
    if (age >= lagTolerance) state.isStale = true
    return true
  }

  /** Whether a copy knows nothing of a goal, or of the decision that took one back. */
  private undoes({ id, score }: Event): boolean {
    const { snapshot, matches } = this.parts
    const known = matches.copy(id)
    if (!known) return false
    const isTakenBack = (side: Side) =>
      lookUp(snapshot.state.goals, id)?.some((goal) => goal.side === side && goal.state === 'takenBack')
    return sides.some((side) => {
      const rise = (score[side] ?? 0) - (known.score[side] ?? 0)
      return rise < 0 || (rise > 0 && isTakenBack(side))
    })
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
