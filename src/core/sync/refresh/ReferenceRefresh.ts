import { lookUp } from '../../base/lookUp'
import { sameValue } from '../../base/values'
import { PlayerCaption } from '../../content/PlayerCaption'
import { FollowedMoment } from '../../follows/FollowedMoment'
import type { FollowsState } from '../../follows/FollowsState'
import type { Event } from '../../model/Event'
import { Cadence } from '../Cadence'
import { describe, isQuietReferenceMiss, isRefusedMoment, isTransientRecoveryError } from '../failures'
import { sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import { type Refresh, type RefreshRun, retryStamp } from './Refresh'

/** One refresh under way. */
interface Reading extends RefreshRun {
  readonly follows: FollowsState
  /** Every match that came, in order. */
  readonly copies: Event[]
  readonly ofSameSource: ReturnType<typeof sourceGuard>
  hasFailed: boolean
}

/** Reads everything followed: its details, and the matches before and behind it. */
export class ReferenceRefresh implements Refresh {
  private lastRun?: number
  private followsVersion?: number
  private artworkKinds?: readonly string[]

  constructor(private readonly parts: SyncParts) {}

  async runIfDue(run: RefreshRun): Promise<void> {
    const { now, membershipVersion, artworkKinds } = run
    const { lastRun, followsVersion } = this
    const isDue =
      !sameValue(artworkKinds, this.artworkKinds) ||
      Cadence.needsReferenceRefresh(lastRun, followsVersion, membershipVersion, now)
    if (isDue) await this.refreshReference(run)
  }

  private async refreshReference(run: RefreshRun): Promise<void> {
    const { follows, state, matches, changes } = this.parts
    const reading: Reading = {
      ...run,
      follows: follows.active,
      copies: [],
      ofSameSource: sourceGuard(follows),
      hasFailed: false,
    }
    await this.readTeams(reading)
    await this.readCompetitions(reading)
    await this.readPlayers(reading)
    await this.readMoments(reading)
    await this.readFollowedMatches(reading)
    if (!reading.hasFailed) state.referenceError = undefined
    this.dropUnfollowed()

    this.lastRun = reading.hasFailed ? retryStamp(run.now, Cadence.referenceRefresh) : run.now
    this.followsVersion = run.membershipVersion
    this.artworkKinds = state.artworkKinds

    const copies = reading.ofSameSource(reading.copies)
    matches.merge(copies)
    changes.observeChanges(copies, run.now)
  }

  private async readTeams(reading: Reading): Promise<void> {
    const { service, state } = this.parts
    for (const { id } of reading.follows.teams) {
      const onFailure = this.skipping(isQuietReferenceMiss, 'team', id, reading)
      const detail = await service.read(reading.task, (client) => client.team(id), onFailure)
      if (!detail) continue
      state.teamDetails = including(state.teamDetails, id, ofLists(detail))
      reading.copies.push(...detail.next, ...detail.last)
    }
  }

  private async readCompetitions(reading: Reading): Promise<void> {
    const { service, state } = this.parts
    for (const { id } of reading.follows.competitions) {
      const onFailure = this.skipping(isQuietReferenceMiss, 'competition', id, reading)
      const detail = await service.read(reading.task, (client) => client.competition(id), onFailure)
      if (!detail) continue
      const bracket = detail.bracket.map((round) => ({ ...round, events: round.events.map(listed) }))
      const page = { ...detail, bracket, recent: detail.recent.map(listed) }
      state.competitionDetails = including(state.competitionDetails, id, page)
      reading.copies.push(...detail.upcoming, ...detail.recent)
    }
  }

  private async readPlayers(reading: Reading): Promise<void> {
    const { service, state, follows } = this.parts
    for (const { id } of reading.follows.players) {
      const onFailure = this.skipping(isQuietReferenceMiss, 'player', id, reading)
      const detail = await service.read(reading.task, (client) => client.player(id), onFailure)
      if (!detail) continue
      state.playerDetails = including(state.playerDetails, id, ofLists(detail))
      reading.copies.push(...detail.next, ...detail.last)
      follows.updateTeams(id, detail.player.teams)
    }
  }

  private async readMoments(reading: Reading): Promise<void> {
    const { service, state, follows, snapshot } = this.parts
    for (const moment of reading.follows.moments) {
      const { kind, scope, eventIds } = moment
      const id = FollowedMoment.id(moment)
      const skip = this.skipping(isRefusedMoment, 'moment', id, reading)
      const answer = await service.read(
        reading.task,
        (client) => client.moments(kind, scope),
        (error) => {
          const isUnread = isRefusedMoment(error) && !Object.hasOwn(state.momentEvents, id)
          if (isUnread) state.momentEvents = { ...state.momentEvents, [id]: [] }
          skip(error)
        },
      )
      if (!answer) continue
      const copies = reading.ofSameSource(answer)
      const events = keepingUnended(copies, eventIds, snapshot.state.baseline)
      state.momentEvents = including(state.momentEvents, id, events)
      follows.updateMomentEvents(
        id,
        events.map((event) => event.id),
      )
      reading.copies.push(...copies)
    }
  }

  private async readFollowedMatches(reading: Reading): Promise<void> {
    const { service, matches } = this.parts
    const listed = new Set(reading.copies.map(({ id }) => id))
    for (const id of matches.followedMatchesToRead(listed, reading.now)) {
      const onFailure = this.skipping((error) => !isTransientRecoveryError(error, id), 'match', id, reading)
      const copy = await service.read(reading.task, (client) => client.event(id), onFailure)
      if (copy) reading.copies.push(copy)
    }
  }

  /** Takes a failure: one that another try won't mend is only logged. */
  private skipping(
    isSkipped: (error: unknown, id: string) => boolean,
    kind: string,
    id: string,
    reading: Reading,
  ) {
    return (error: unknown) => {
      if (isSkipped(error, id)) this.parts.log(`Followed ${kind} ${id} skipped: ${describe(error)}`)
      else this.fail(error, reading)
    }
  }

  private fail(error: unknown, reading: Reading): void {
    reading.hasFailed = true
    this.parts.state.referenceError = describe(error)
  }

  /** Reads the follows afresh: they may have changed meanwhile. */
  private dropUnfollowed(): void {
    const { state, follows } = this.parts
    const { teams, competitions, players, moments } = follows.active
    state.teamDetails = only(state.teamDetails, teams.map(idOf))
    state.competitionDetails = only(state.competitionDetails, competitions.map(idOf))
    state.playerDetails = only(state.playerDetails, players.map(idOf))
    state.momentEvents = only(state.momentEvents, moments.map(FollowedMoment.id))
  }
}

/** The service lists a moment's matches ahead; one that was put off or runs late stays until it has ended. */
export function keepingUnended(
  answer: readonly Event[],
  previousIds: readonly string[],
  baseline: Readonly<Record<string, Event>>,
): Event[] {
  const events = new Map<string, Event>()
  for (const event of answer) if (!events.has(event.id)) events.set(event.id, event)
  for (const id of previousIds) {
    const copy = lookUp(baseline, id)
    const hasEnded = copy?.status.phase === 'finished' || copy?.status.phase === 'cancelled'
    if (copy && !hasEnded && !events.has(id)) events.set(id, copy)
  }
  return [...events.values()]
}

/** What lists draw of a match that is over. Its own page reads all of it. */
function listed(match: Event): Event {
  if (match.status.phase !== 'finished') return match
  const { broadcasts, stats, lineups, ...rest } = match
  return { ...rest, incidents: match.incidents.filter(PlayerCaption.reads) }
}

function ofLists<Page extends { readonly last: readonly Event[] }>(page: Page): Page {
  return { ...page, last: page.last.map(listed) }
}

function idOf({ id }: { readonly id: string }): string {
  return id
}

// Both give back the record itself where nothing changes: every window draws anew what is another record.

function including<T>(
  details: Readonly<Record<string, T>>,
  id: string,
  detail: T,
): Readonly<Record<string, T>> {
  return sameValue(lookUp(details, id), detail) ? details : { ...details, [id]: detail }
}

function only<T>(details: Readonly<Record<string, T>>, ids: readonly string[]): Readonly<Record<string, T>> {
  const followed = new Set(ids)
  const kept = Object.entries(details).filter(([id]) => followed.has(id))
  return kept.length === Object.keys(details).length ? details : Object.fromEntries(kept)
}
