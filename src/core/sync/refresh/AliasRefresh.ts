/*
 * Reads the nicknames when Cadence says it is time and hands them to the store, if there is one.
 */
import { Cadence } from '../Cadence'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import { type Refresh, retryStamp } from './Refresh'
import type { RefreshRun } from './RefreshRun'

/** Reads the table of nicknames. */
export class AliasRefresh implements Refresh {
  private lastRun?: number

  constructor(private readonly parts: SyncParts) {}

  makeDue(): void {
    this.lastRun = undefined
  }

  async runIfDue(run: RefreshRun): Promise<void> {
    const { aliasStore, log } = this.parts
    if (!aliasStore || !Cadence.needsAliasesRefresh(this.lastRun, run.now)) return
    const table = await run.read(
      (client) => client.aliases(),
      (error) => log(`Aliases read skipped: ${describe(error)}`),
    )
    if (table) aliasStore.apply(table)
    // A failed read gives no table: the store is left as it is, and retryStamp sets the time from
    // which the next read is reckoned.
    this.lastRun = table ? run.now : retryStamp(run.now, Cadence.aliasesRefresh)
  }
}
