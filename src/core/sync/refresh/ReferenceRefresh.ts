import { lookUp } from '../../base/lookUp'
import { sameValue } from '../../base/values'
import { PlayerCaption } from '../../content/PlayerCaption'
import { FollowedMoment } from '../../follows/FollowedMoment'
import { EntityID } from '../../model/EntityID'
import type { Event } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import { Cadence } from '../Cadence'
import { describe, isQuietReferenceMiss, isRefusedMoment, isTransientRecoveryError } from '../failures'
import { sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import { Readings } from './Readings'
import type { Refresh } from './Refresh'
import type { RefreshRun } from './RefreshRun'
import type { Request } from './ServiceReader'

type Read = <T>(request: Request<T>) => Promise<T | undefined>

/** Something followed, as the service is asked about it. */
interface Page {
  /** "team fb:tm:1" */
  readonly key: string
  readonly sport: Sport | undefined
  /** Gives back its matches, or nothing after a failure. */
  readonly read: (read: Read) => Promise<readonly Event[] | undefined>
  /** Is told of a failure, and says whether another try may help. */
  readonly onFailure: (error: unknown) => boolean
  /** The matches that it listed. */
  matchIds: readonly string[]
}

type PageReader = (id: string, read: Read) => ReturnType<Page['read']>

/** Reads everything followed: its details, and the matches before and behind it. */
export class ReferenceRefresh implements Refresh {
  private readonly readings = new Readings(Cadence.referenceRefresh)
  /** In the order in which they are read. */
  private pages: readonly Page[] = []
  private followsVersion?: number
  /** What came since copies were last taken in. A run that is given up leaves it to the next one. */
  private copies: Event[] = []
  /** A match counts as seen once, in however many lists it stands, until everything is read. */
  private readonly seen = new Set<string>()

  constructor(private readonly parts: SyncParts) {}

  /** After a change of the football source, all of it has to be read again. */
  makeDue(): void {
    this.readings.forget()
    this.copies = []
  }

  async runIfDue(run: RefreshRun): Promise<void> {
    try {
      for (let page = this.nextDue(run); page; page = this.nextDue(run)) await this.read(page, run)
    } finally {
      if (!run.task.isCancelled) this.takeIn(run)
    }
  }

  private nextDue(run: RefreshRun): Page | undefined {
    // The answer before may have changed the follows.
    this.listPages()
    const isDue = ({ key, sport }: Page) => run.accepts(sport) && this.readings.isDue(key, run)
    return this.pages.find(isDue) ?? this.matchPages(run).find(isDue)
  }

  private async read(page: Page, run: RefreshRun): Promise<void> {
    const ofSameSource = sourceGuard(this.parts.follows)
    const onFailure = (error: unknown) => {
      const isPassing = page.onFailure(error)
      if (!isPassing) this.parts.log(`Followed ${page.key} skipped: ${describe(error)}`)
      return isPassing
    }
    const copies = await page.read((request) =>
      this.readings.read(page.key, run, request, onFailure, page.sport),
    )
    page.matchIds = copies?.map(idOf) ?? []
    this.copies.push(...ofSameSource(copies ?? []))
  }

  private takeIn(run: RefreshRun): void {
    const { matches, changes, state } = this.parts
    const followed = new Set([...this.pages, ...this.matchPages(run)].map(({ key }) => key))
    this.readings.forget((key) => !followed.has(key))
    const { failure } = this.readings
    state.referenceError = failure === undefined ? undefined : describe(failure)

    const copies = this.copies.splice(0)
    matches.merge(copies)
    changes.observeChanges(
      copies.filter(({ id }) => !this.seen.has(id)),
      run.now,
    )
    for (const { id } of copies) this.seen.add(id)
    if (![...followed].some((key) => this.readings.isDue(key, run))) this.seen.clear()
  }

  // --- what there is to read ---

  /** What is no longer followed is forgotten, so that it is read at once when it comes back. */
  listPages(): void {
    const { follows } = this.parts
    if (follows.membershipVersion === this.followsVersion) return
    this.followsVersion = follows.membershipVersion
    const { teams, competitions, players, moments } = follows.active
    const page = (kind: string, id: string, read: PageReader, sport = EntityID.sport(id)): Page => ({
      key: `${kind} ${id}`,
      sport,
      read: (ask) => read(id, ask),
      onFailure: (error) =>
        kind === 'moment' ? this.noteUnread(id, error) : !isQuietReferenceMiss(error, id),
      matchIds: [],
    })
    const pages = [
      ...teams.map(({ id }) => page('team', id, this.readTeam)),
      ...competitions.map(({ id }) => page('competition', id, this.readCompetition)),
      ...players.map(({ id }) => page('player', id, this.readPlayer)),
      ...moments.map((moment) =>
        page('moment', FollowedMoment.id(moment), this.readMoment, FollowedMoment.sport(moment)),
      ),
    ]
    const keysOf = (list: readonly Page[]) => new Set(list.map(({ key }) => key))
    const [known, followed] = [keysOf(this.pages), keysOf(pages)]
    const isAdded = (key: string) => followed.has(key) && !known.has(key)
    // What was read for an earlier follow has gone with it.
    this.readings.forget(isAdded)
    // Whoever has just followed something looks at it.
    const added = pages.filter(({ key }) => isAdded(key))
    this.pages = [...added, ...this.pages.filter(({ key }) => followed.has(key))]
    this.dropUnfollowed()
  }

  /** The matches that are followed by themselves, where no other page has them. */
  private matchPages({ now }: RefreshRun): Page[] {
    const { matches } = this.parts
    const isListed = (id: string) => this.pages.some(({ matchIds }) => matchIds.includes(id))
    return matches.followedMatchesToRead(isListed, now).map((id) => ({
      key: `match ${id}`,
      sport: EntityID.sport(id),
      read: async (read) => {
        const copy = await read((client) => client.event(id))
        return copy && [copy]
      },
      onFailure: (error) => isTransientRecoveryError(error, id),
      matchIds: [],
    }))
  }

  private readonly readTeam: PageReader = async (id, read) => {
    const { state } = this.parts
    const detail = await read((client) => client.team(id))
    if (!detail) return undefined
    state.teamDetails = including(state.teamDetails, id, ofLists(detail))
    return [...detail.next, ...detail.last]
  }

  private readonly readCompetition: PageReader = async (id, read) => {
    const { state } = this.parts
    const detail = await read((client) => client.competition(id))
    if (!detail) return undefined
    const bracket = detail.bracket.map((round) => ({ ...round, events: round.events.map(listed) }))
    const page = { ...detail, bracket, recent: detail.recent.map(listed) }
    state.competitionDetails = including(state.competitionDetails, id, page)
    return [...detail.upcoming, ...detail.recent]
  }

  private readonly readPlayer: PageReader = async (id, read) => {
    const { state, follows } = this.parts
    const detail = await read((client) => client.player(id))
    if (!detail) return undefined
    state.playerDetails = including(state.playerDetails, id, ofLists(detail))
    follows.updateTeams(id, detail.player.teams)
    return [...detail.next, ...detail.last]
  }

  private readonly readMoment: PageReader = async (id, read) => {
    const { state, follows, snapshot } = this.parts
    const ofSameSource = sourceGuard(follows)
    const moment = follows.active.moments.find((followed) => FollowedMoment.id(followed) === id)!
    const answer = await read((client) => client.moments(moment.kind, moment.scope))
    if (!answer) return undefined
    const copies = ofSameSource(answer)
    const events = keepingUnended(copies, moment.eventIds, snapshot.state.baseline)
    state.momentEvents = including(state.momentEvents, id, events)
    follows.updateMomentEvents(id, events.map(idOf))
    return copies
  }

  private noteUnread(momentId: string, error: unknown): boolean {
    const { state } = this.parts
    const isRefused = isRefusedMoment(error)
    // Without a list, its matches would seem to be on their way.
    if (isRefused && !Object.hasOwn(state.momentEvents, momentId)) {
      state.momentEvents = { ...state.momentEvents, [momentId]: [] }
    }
    return !isRefused
  }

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
