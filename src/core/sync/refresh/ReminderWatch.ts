import { Cadence } from '../Cadence'
import { describe } from '../failures'
import type { Spell } from '../Outages'
import { sourceGuard } from '../SourceSwitch'
import type { SyncParts } from '../SyncParts'
import type { Refresh } from './Refresh'
import type { RefreshRun } from './RefreshRun'

/**
 * Looks every minute at the matches of the reminders and alarms of the next hour, which must not ring in vain, and at
 * those that are about to begin: nobody is to wait for them in vain.
 */
export class ReminderWatch implements Refresh {
  private lastRun?: number
  /** When the last one failed. */
  private failedIn?: Spell

  constructor(private readonly parts: SyncParts) {}

  async runIfDue(run: RefreshRun): Promise<void> {
    if (this.failedIn?.service !== 'wellAgain' && !Cadence.needsReminderPoll(this.lastRun, run.now)) return
    const ids = this.parts.matches.watchedEventIds(run.now)
    if (ids.length > 0) await this.refreshReminderWatch(run, ids)
  }

  private async refreshReminderWatch(
    { task, now, spell }: RefreshRun,
    ids: readonly string[],
  ): Promise<void> {
    const { service, matches, changes, follows, reminders, log } = this.parts
    const ofSameSource = sourceGuard(follows)
    // It is one request, and has no time to wait for its turn.
    const rows = await service.read(
      task,
      (client) => client.eventsByIds(ids),
      (error) => log(`Reminder watch read skipped: ${describe(error)}`),
    )
    this.lastRun = now
    this.failedIn = rows ? undefined : spell
    if (rows) reminders.due.noteMatchesRead(now)
    const copies = ofSameSource(rows ?? [])
    if (matches.mergeChangesBaseline(copies)) matches.merge(copies)
    changes.observeChanges(copies, now)
  }
}
