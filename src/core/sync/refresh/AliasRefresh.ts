import { Cadence } from '../Cadence'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import { type Refresh, type RefreshRun, retryStamp } from './Refresh'

/** Reads the table of nicknames. */
export class AliasRefresh implements Refresh {
  private lastRun?: number

  constructor(private readonly parts: SyncParts) {}

  makeDue(): void {
    this.lastRun = undefined
  }

  async runIfDue({ task, now }: RefreshRun): Promise<void> {
    const { aliasStore, service, log } = this.parts
    if (!aliasStore || !Cadence.needsAliasesRefresh(this.lastRun, now)) return
    const table = await service.read(
      task,
      (client) => client.aliases(),
      (error) => log(`Aliases read skipped: ${describe(error)}`),
    )
    if (table) aliasStore.apply(table)
    this.lastRun = table ? now : retryStamp(now, Cadence.aliasesRefresh)
  }
}
