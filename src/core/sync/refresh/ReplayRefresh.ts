/*
 * Fetches recording links for the matches on the catch-up list and adds them to the shared state.
 * The ids come from the snapshot and the shield settings, and the time of the last run decides
 * when to ask again. The public method can also be called with ids of one's own, and leaves that
 * time alone.
 */
import { Replay } from '../../model/Replay'
import { ShieldState } from '../../settings/ShieldState'
import { CatchUp } from '../../shield/CatchUp'
import { Cadence } from '../Cadence'
import { describe, statusOf } from '../failures'
import type { SyncParts } from '../SyncParts'
import { type Refresh, retryStamp } from './Refresh'
import type { RefreshRun } from './RefreshRun'

/** Reads the links to the recordings of the matches to catch up on. */
export class ReplayRefresh implements Refresh {
  private lastRun?: number

  constructor(private readonly parts: SyncParts) {}

  async runIfDue(run: RefreshRun): Promise<void> {
    const { now } = run
    if (!Cadence.needsReplaysRefresh(this.lastRun, now)) return
    const ids = this.catchUpReplayIds(now)
    // Without ids the last run isn't stamped, so the list is looked at again at the next run.
    if (ids.length === 0) return
    const failure = await this.refreshReplays(run, now, ids)
    // With 503 the service says that it has them switched off.
    const wait = statusOf(failure) === 503 ? Cadence.replaysRefresh : undefined
    // An ordinary failure at 10000 is stamped 10300 less the period, which makes it due 300
    // seconds later. After 503 the wait equals the period, so the stamp is 10000 itself.
    this.lastRun = failure === undefined ? now : retryStamp(now, Cadence.replaysRefresh, wait)
  }

  /** For these matches alone; only those of esports have recordings. Gives back a failure that was logged. */
  async refreshReplays(run: RefreshRun, now: number, ids: readonly string[]): Promise<unknown> {
    const { state, log } = this.parts
    // Filtering comes before the cut, so that ids of other sports take up no places.
    const asked = ids.filter((id) => id.startsWith('es:m:')).slice(0, CatchUp.maxReplayIds)
    if (asked.length === 0) return undefined
    let failure: unknown
    const rows = await run.read(
      (client) => client.replays(asked),
      (error) => {
        failure = error
        log(`Replays read skipped: ${describe(error)}`)
      },
    )
    const links = (rows ?? [])
      .filter(({ eventId, replay }) => asked.includes(eventId) && Replay.isTwitchVideo(replay))
      .map(({ eventId, replay }) => [eventId, { replay, fetchedAt: now }] as const)
    // New links replace those of the same match, and links from earlier reads stay.
    if (links.length > 0) state.replays = { ...state.replays, ...Object.fromEntries(links) }
    return failure
  }

  private catchUpReplayIds(now: number): string[] {
    const { snapshot, settings, follows } = this.parts
    const { shield } = settings.effective
    if (ShieldState.isEmpty(shield)) return []
    const { baseline, catchUpCopies } = snapshot.state
    const events = CatchUp.events(baseline, catchUpCopies)
    return CatchUp.replayIds(CatchUp.list(events, shield, now, follows.state), now)
  }
}
