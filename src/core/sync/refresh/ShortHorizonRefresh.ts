import { lookUp } from '../../base/lookUp'
import type { Event } from '../../model/Event'
import { Cadence } from '../Cadence'
import { describe } from '../failures'
import { sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import type { Refresh, RefreshRun } from './Refresh'

/** Matches that one run reads by themselves because their day no longer lists them. */
const maxMovedLookups = 10

/** Reads the followed matches of the next hours again, from the lists of their days. */
export class ShortHorizonRefresh implements Refresh {
  private lastRun?: number

  constructor(private readonly parts: SyncParts) {}

  async runIfDue(run: RefreshRun): Promise<void> {
    const { now } = run
    if (!Cadence.needsShortHorizonRefresh(this.lastRun, now)) return
    const { matches, snapshot } = this.parts
    // A move is sure at its second sight, also once the match is days away.
    const toldStart = ({ id, startTime }: Event) => lookUp(snapshot.state.changeWatch, id)?.start ?? startTime
    const near = matches.all.filter((match) =>
      [match.startTime, toldStart(match)].some((startTime) =>
        Cadence.isWithinShortHorizon({ ...match, startTime }, now),
      ),
    )
    const due = matches.followed(near)
    if (due.length > 0) await this.refreshShortHorizon(run, due)
  }

  private async refreshShortHorizon({ task, now }: RefreshRun, due: readonly Event[]): Promise<void> {
    const { service, matches, changes, follows, log } = this.parts
    const ofSameSource = sourceGuard(follows)
    const listed: Event[] = []
    const loaded = new Set<string>()
    for (const list of Cadence.dayLists(due)) {
      const { sport, date } = list
      const rows = await service.read(
        task,
        (client) => client.events(date, 'UTC', sport),
        (error) => log(`Day list ${sport} ${date} skipped: ${describe(error)}`),
      )
      if (!rows) continue
      listed.push(...rows)
      loaded.add(Cadence.dayListKey(list))
    }

    const updates = matches.followed(listed)
    const listedIds = new Set(listed.map(({ id }) => id))
    const hasLoaded = ({ sport, startTime }: Event) =>
      loaded.has(Cadence.dayListKey({ sport, date: Cadence.utcDay(startTime) }))
    const moved = ofSameSource(due).filter((match) => !listedIds.has(match.id) && hasLoaded(match))
    for (const { id } of moved.slice(0, maxMovedLookups)) {
      const copy = await service.read(
        task,
        (client) => client.event(id),
        (error) => log(`Moved match ${id} skipped: ${describe(error)}`),
      )
      if (copy) updates.push(copy)
    }

    this.lastRun = now
    const copies = ofSameSource(updates)
    matches.merge(copies)
    changes.observeChanges(copies, now)
  }
}
