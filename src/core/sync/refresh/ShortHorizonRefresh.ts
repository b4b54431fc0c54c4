import { AlertContext } from '../../alerts/AlertContext'
import { isPast } from '../../base/instants'
import { lookUp } from '../../base/lookUp'
import type { Event } from '../../model/Event'
import { Cadence, type DayList } from '../Cadence'
import { describe } from '../failures'
import { sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import { Readings } from './Readings'
import type { Refresh } from './Refresh'
import type { RefreshRun } from './RefreshRun'

/** Matches that one run reads by themselves because their day no longer lists them. */
const maxMovedLookups = 10

/** Seconds for which nobody looks whether anything is due. */
const pause = 60

/** Reads the matches of the next hours that are followed or have an alarm again, from the lists of their days. */
export class ShortHorizonRefresh implements Refresh {
  private lastRun = Number.NEGATIVE_INFINITY
  private readonly readings = new Readings(Cadence.shortHorizonRefresh)
  /** The ids on each list that could be read, by its key. */
  private readonly listed = new Map<string, ReadonlySet<string>>()

  constructor(private readonly parts: SyncParts) {}

  /** After a change of the football source, old lists name other matches. */
  makeDue(): void {
    this.readings.forget()
    this.listed.clear()
  }

  async runIfDue(run: RefreshRun): Promise<void> {
    if (!isPast(this.lastRun, pause, run.now)) return
    await this.refreshShortHorizon(run)
    this.lastRun = run.now
  }

  private async refreshShortHorizon(run: RefreshRun): Promise<void> {
    const { matches, snapshot, follows } = this.parts
    // A move is sure at its second sight, also once the match is days away.
    const toldStart = ({ id, startTime }: Event) => lookUp(snapshot.state.changeWatch, id)?.start ?? startTime
    const near = matches.all.filter((match) =>
      [match.startTime, toldStart(match)].some((startTime) =>
        Cadence.isWithinShortHorizon({ status: match.status, startTime }, run.now),
      ),
    )
    const ofSameSource = sourceGuard(follows)
    const due = matches.followedOrArmed(near)
    const lists = Cadence.dayLists(due)
    for (const list of lists) {
      if (run.accepts(list.sport) && this.readings.isDue(keyOf(list), run)) await this.readList(list, run)
    }

    const listed = new Set(lists.flatMap((list) => [...(this.listed.get(keyOf(list)) ?? [])]))
    const moved = ofSameSource(due)
      .filter((match) => !listed.has(match.id) && this.listed.has(keyOf(listOf(match))))
      .filter(({ id }) => this.readings.isDue(id, run))
    for (const match of moved.slice(0, maxMovedLookups)) {
      if (run.accepts(match.sport)) await this.readMoved(match, run)
    }

    const known = new Set([...lists.map(keyOf), ...due.map(({ id }) => id)])
    this.readings.forget((key) => !known.has(key))
    for (const key of this.listed.keys()) if (!known.has(key)) this.listed.delete(key)
  }

  private async readList(list: DayList, run: RefreshRun): Promise<void> {
    const { matches, follows, log } = this.parts
    const { sport, date } = list
    const ofSameSource = sourceGuard(follows)
    this.listed.delete(keyOf(list))
    const rows = await this.readings.read(
      keyOf(list),
      run,
      (client) => client.events(date, 'UTC', sport),
      (error) => {
        log(`Day list ${sport} ${date} skipped: ${describe(error)}`)
        return true
      },
      sport,
    )
    if (!rows) return
    this.listed.set(keyOf(list), new Set(rows.map(({ id }) => id)))
    this.takeIn(ofSameSource(matches.followedOrArmed(rows)), run)
  }

  private async readMoved({ id, sport }: Event, run: RefreshRun): Promise<void> {
    const ofSameSource = sourceGuard(this.parts.follows)
    const copy = await this.readings.read(
      id,
      run,
      (client) => client.event(id),
      (error) => {
        this.parts.log(`Moved match ${id} skipped: ${describe(error)}`)
        return false
      },
      sport,
    )
    if (copy) this.takeIn(ofSameSource([copy]), run)
  }

  private takeIn(copies: readonly Event[], { now }: RefreshRun): void {
    const { matches, changes, snapshot } = this.parts
    matches.merge(copies)
    changes.observeChanges(copies, now)
    if (AlertContext.isAway({ now, lastTickAt: snapshot.state.lastLiveTickAt })) return
    // Decided without play, or never on the live list: nobody else finds out.
    const isUnseen = ({ id, status }: Event) =>
      status.phase === 'finished' && matches.copy(id)?.status.phase === 'scheduled'
    const unseen = copies.filter(isUnseen)
    if (unseen.length === 0) return
    snapshot.updateInTick(({ unread }) => {
      for (const { id } of unseen) unread.add(id)
    })
  }
}

const keyOf = Cadence.dayListKey

function listOf({ sport, startTime }: Event): DayList {
  return { sport, date: Cadence.utcDay(startTime) }
}
