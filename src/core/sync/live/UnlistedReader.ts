import { AlertContext } from '../../alerts/AlertContext'
import { isPast } from '../../base/instants'
import { EntityID } from '../../model/EntityID'
import { type Event, Phase } from '../../model/Event'
import { sides } from '../../model/Incident'
import { describe, isTransientRecoveryError } from '../failures'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import { isOfAbsence, type LiveList, pauses, type Reason, UnlistedMatch } from './UnlistedMatch'

/** Seconds for which what was missed may hold up all news. From then on it is left to later ticks. */
const longestHoldUp = 900

// Within a minute.
/** Of an absence everything is read, since it is told together. */
const maxOthers = 10
/** Of one sport: each failure may take a while, and every alert waits for it. */
const maxFailures = 3

const longestPause = Math.max(...Object.values(pauses).map(({ again }) => again))

interface Reading {
  readonly at: number
  readonly reason: Reason
  /** The last live answer by then. Until another is taken in, nobody has used the copy. */
  readonly lastLiveTickAt?: number
  readonly copy?: Event
  /** The copy of the reading before it. */
  readonly earlier?: Event
  /** Another try may help. */
  readonly failure?: unknown
}

interface News {
  readonly copies: readonly Event[]
  /** The matches of an absence that are left to later ticks. */
  readonly unread: ReadonlySet<string>
}

/** Reads the matches of which more may come though the live list lacks them. */
export class UnlistedReader {
  /** By match. */
  private readonly readings = new Map<string, Reading>()

  constructor(private readonly parts: SyncParts) {}

  holdsUpNews(now: number): boolean {
    return this.heldUpSince !== undefined && !this.givesUp(now)
  }

  /** Another source gives the ids to other matches. */
  forgetFootball(): void {
    for (const id of this.readings.keys()) if (EntityID.isFootball(id)) this.readings.delete(id)
  }

  /** A failure that comes back holds up all news. */
  async read(task: SyncTask, list: LiveList, now: number): Promise<News & { failure?: unknown }> {
    const listed = new Set(list.rows.map(({ id }) => id))
    for (const [id, { at }] of this.readings) {
      if (listed.has(id) || isPast(at, longestPause, now)) this.readings.delete(id)
    }
    const unlisted = UnlistedMatch.find(this.parts, list, now)
    const failure = await this.ask(task, unlisted, now)
    return { ...this.judge(unlisted, now), failure }
  }

  private async ask(task: SyncTask, unlisted: readonly UnlistedMatch[], now: number): Promise<unknown> {
    const { snapshot, log } = this.parts
    if (this.givesUp(now)) log('Away recovery still failing after 15 min; skipping the failing events')
    const isBack = AlertContext.isAway({ now, lastTickAt: snapshot.state.lastLiveTickAt })
    const open = unlisted.filter(({ reason }) => !(isBack && reason === 'left'))
    const isDue = ({ id, reason }: UnlistedMatch) => {
      const reading = this.readings.get(id)
      const { again, retry } = pauses[reason]
      if (!reading) return true
      const isAnswered = reading.copy || (reason === 'unknown' && reading.failure === undefined)
      return isPast(reading.at, isAnswered ? again : retry, now)
    }
    // Of an absence the likelier results come first, of the others what nobody has asked for longest.
    const rank = ({ id, reason }: UnlistedMatch) =>
      isOfAbsence(reason) ? 0 : (this.readings.get(id)?.at ?? 0)
    const due = open.filter(isDue).sort((a, b) => rank(a) - rank(b))
    const resting = open.filter((each) => !due.includes(each) && each.reason === 'left')
    const failure = await this.readEach(task, due, now)
    if (failure !== undefined) return failure
    // What comes late of an absence is summed up together, so the rest of it is asked for as well.
    const late = due.filter(({ reason }) => reason === 'left')
    return this.judge(late, now).copies.length > 0 ? this.readEach(task, resting, now) : undefined
  }

  private async readEach(task: SyncTask, unlisted: readonly UnlistedMatch[], now: number): Promise<unknown> {
    for (const { id, reason } of unlisted) {
      if (!this.hasRoom(id, reason, now)) continue
      const reading = await this.readOne(task, id, reason, now)
      const { failure } = reading
      if (failure !== undefined && this.holdsUp(reason, now)) {
        this.noteHoldUp(now)
        return failure
      }
      this.readings.set(id, reading)
    }
    return undefined
  }

  private hasRoom(id: string, reason: Reason, now: number): boolean {
    const latest = [...this.readings].filter(([, { at }]) => !isPast(at, 60, now))
    const ofSport = latest.filter(([other]) => EntityID.sport(other) === EntityID.sport(id))
    if (ofSport.filter(([, { failure }]) => failure !== undefined).length >= maxFailures) return false
    return isOfAbsence(reason) || latest.filter(([, each]) => !isOfAbsence(each.reason)).length < maxOthers
  }

  private async readOne(task: SyncTask, id: string, reason: Reason, now: number): Promise<Reading> {
    const { service, snapshot, log } = this.parts
    let failure: unknown
    const copy = await service.read(
      task,
      (client) => client.event(id),
      (error) => {
        if (isTransientRecoveryError(error, id)) failure = error
        if (failure !== undefined && this.holdsUp(reason, now)) return
        log(`${isOfAbsence(reason) ? 'Away recovery' : 'Unlisted match'} skipped ${id}: ${describe(error)}`)
      },
    )
    const { lastLiveTickAt } = snapshot.state
    return { at: now, reason, lastLiveTickAt, copy, earlier: this.readings.get(id)?.copy, failure }
  }

  private judge(unlisted: readonly UnlistedMatch[], now: number): News {
    const { lastLiveTickAt } = this.parts.snapshot.state
    const copies: Event[] = []
    const unread = new Set<string>()
    for (const { id, match, reason } of unlisted) {
      const last = this.readings.get(id)
      const reading = last?.lastLiveTickAt === lastLiveTickAt ? last : undefined
      const isOpen = !reading || reading.failure !== undefined || isPlayed(match)
      if (reading?.copy && isNews(reading.copy, reading.earlier, match, now)) copies.push(reading.copy)
      else if (isOfAbsence(reason) && isOpen) unread.add(id)
    }
    return { copies, unread }
  }

  /** Whether a failure ends the tick without any news. */
  private holdsUp(reason: Reason, now: number): boolean {
    return reason === 'missed' && !this.givesUp(now)
  }

  /** Outlives sleep and a start anew: whoever is there for minutes at a time would wait for ever. */
  private get heldUpSince(): number | undefined {
    return this.parts.snapshot.state.heldUpSince
  }

  private noteHoldUp(now: number): void {
    if (this.heldUpSince !== undefined) return
    this.parts.snapshot.updateInTick((state) => {
      state.heldUpSince = now
    })
  }

  private givesUp(now: number): boolean {
    return this.heldUpSince !== undefined && isPast(this.heldUpSince, longestHoldUp, now)
  }
}

/** Whether a copy says more of the match than the stored one, and may be believed. */
function isNews(copy: Event, earlier: Event | undefined, match: Event | undefined, now: number): boolean {
  const { phase } = copy.status
  if (!match || phase === 'finished') return true
  if (phase === match.status.phase) return false
  // While a match is played, the live list alone tells how.
  if (Phase.isInPlay(phase)) return Phase.isPreMatch(match.status.phase)
  // It may be from before the start. If the next one says the same, the start was taken back.
  return !isOverdue(copy, now) || (earlier !== undefined && isOverdue(earlier, now) && !hasScore(match))
}

function isPlayed(match?: Event): boolean {
  return match !== undefined && Phase.isInPlay(match.status.phase)
}

function isOverdue({ status, startTime }: Event, now: number): boolean {
  return status.phase === 'scheduled' && startTime <= now
}

function hasScore({ score }: Event): boolean {
  return sides.some((side) => (score[side] ?? 0) > 0)
}
