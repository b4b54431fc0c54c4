import { sameValue } from '../../base/values'
import type { BySport } from '../../model/Sport'
import { Cadence } from '../Cadence'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import { type Refresh, type RefreshRun, retryStamp } from './Refresh'

/** Reads the sports, their competitions and the curated packs. */
export class CatalogueRefresh implements Refresh {
  private lastRun?: number
  private artworkKinds?: readonly string[]

  constructor(private readonly parts: SyncParts) {}

  makeDue(): void {
    this.lastRun = undefined
  }

  async runIfDue(run: RefreshRun): Promise<void> {
    const { state } = this.parts
    const isDue =
      !sameValue(run.artworkKinds, this.artworkKinds) ||
      Cadence.needsCatalogRefresh(this.lastRun, run.now) ||
      // Somebody may be looking at the gap.
      (state.isPopoverOpen && this.isSportMissing)
    if (isDue) await this.refreshCatalog(run)
  }

  private get isSportMissing(): boolean {
    const { servedSports, catalog } = this.parts.state
    return servedSports.some((sport) => !catalog[sport])
  }

  private async refreshCatalog(run: RefreshRun): Promise<void> {
    const { service, state } = this.parts
    const sports = await service.read(
      run.task,
      (client) => client.sports(),
      (error) => {
        state.catalogError = describe(error)
      },
    )
    if (sports) {
      state.sports = sports
      state.catalogError = undefined
      await this.readCompetitions(run)
    }
    // A change of football source takes away a list that has just come.
    const isWhole = sports && !this.isSportMissing && Object.keys(state.catalogSportErrors).length === 0
    this.lastRun = isWhole ? run.now : retryStamp(run.now, Cadence.catalogRefresh)
    if (sports) await this.refreshPacks(run)
    this.artworkKinds = state.artworkKinds
  }

  private async readCompetitions({ task }: RefreshRun): Promise<void> {
    const { service, state } = this.parts
    const { servedSports } = state
    const served = Object.entries(state.catalog).filter(([sport]) => servedSports.some((s) => s === sport))
    if (served.length < Object.keys(state.catalog).length) state.catalog = Object.fromEntries(served)
    const errors: BySport<string> = {}
    for (const sport of servedSports) {
      const competitions = await service.read(
        task,
        (client) => client.competitions(sport),
        (error) => {
          errors[sport] = describe(error)
        },
      )
      if (competitions) state.catalog = { ...state.catalog, [sport]: competitions }
    }
    state.catalogSportErrors = errors
  }

  private async refreshPacks({ task }: RefreshRun): Promise<void> {
    const { service, state, log } = this.parts
    const packs = await service.read(
      task,
      (client) => client.packs(),
      (error) => log(`Packs read skipped: ${describe(error)}`),
    )
    if (packs && !sameValue(packs, state.packs)) state.packs = packs
  }
}
