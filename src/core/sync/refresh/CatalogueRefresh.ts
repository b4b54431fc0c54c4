/*
 * Keeps the sports, each served sport's competitions and the packs in the shared state, with a
 * separate due time for each under its own key in one Readings. A run asks for the sports first
 * and goes no further while their error stands, then takes the served sports one after another,
 * and the packs last. A failed read leaves the earlier data where it is.
 */
import { sameValue } from '../../base/values'
import type { Sport } from '../../model/Sport'
import { Cadence } from '../Cadence'
import { describe } from '../failures'
import type { SyncParts } from '../SyncParts'
import { Readings } from './Readings'
import type { Refresh } from './Refresh'
import type { RefreshRun } from './RefreshRun'

/** Reads the sports, their competitions and the curated packs. */
export class CatalogueRefresh implements Refresh {
  private readonly readings = new Readings(Cadence.catalogRefresh)

  constructor(private readonly parts: SyncParts) {}

  /**
   * Forgetting every key makes all of it due at the next run, while the data in the state stays
   * until answers replace it.
   */
  makeDue(): void {
    this.readings.forget()
  }

  async runIfDue(run: RefreshRun): Promise<void> {
    const { state } = this.parts
    // Somebody may be looking at the gap.
    const isDue = (key: string, isMissing: boolean) =>
      (state.isPopoverOpen && isMissing) || this.readings.isDue(key, run)
    // With the popover open, a standing error has the sports read at every run, without waiting
    // out the retry delay.
    if (isDue('sports', state.catalogError !== undefined)) await this.readSports(run)
    // The error may also come from an earlier run whose retry isn't due yet.
    if (state.catalogError !== undefined) return
    for (const sport of state.servedSports) {
      if (isDue(sport, !state.catalog[sport])) await this.readCompetitions(sport, run)
    }
    if (this.readings.isDue('packs', run)) await this.readPacks(run)
  }

  private async readSports(run: RefreshRun): Promise<void> {
    const { state } = this.parts
    const sports = await this.readings.read(
      'sports',
      run,
      (client) => client.sports(),
      (error) => {
        // Returning true has the failure remembered, so the next try comes after the retry delay
        // instead of the full period.
        state.catalogError = describe(error)
        return true
      },
    )
    if (!sports) return
    state.sports = sports
    state.catalogError = undefined
    state.catalog = this.onlyServed(state.catalog)
    state.catalogSportErrors = this.onlyServed(state.catalogSportErrors)
  }

  private onlyServed<T extends object>(bySport: T): T {
    const { servedSports } = this.parts.state
    const served = Object.entries(bySport).filter(([sport]) => servedSports.some((each) => each === sport))
    // The same object comes back when nothing drops out, so its identity changes only with its
    // content.
    return served.length < Object.keys(bySport).length ? (Object.fromEntries(served) as T) : bySport
  }

  private async readCompetitions(sport: Sport, run: RefreshRun): Promise<void> {
    const { state } = this.parts
    const competitions = await this.readings.read(
      sport,
      run,
      (client) => client.competitions(sport),
      (error) => {
        state.catalogSportErrors = { ...state.catalogSportErrors, [sport]: describe(error) }
        return true
      },
    )
    if (!competitions) return
    // Only this sport's error goes; without one, the record keeps its identity.
    if (state.catalogSportErrors[sport] !== undefined) {
      const { [sport]: _, ...errors } = state.catalogSportErrors
      state.catalogSportErrors = errors
    }
    state.catalog = { ...state.catalog, [sport]: competitions }
  }

  private async readPacks(run: RefreshRun): Promise<void> {
    const { state, log } = this.parts
    const packs = await this.readings.read(
      'packs',
      run,
      (client) => client.packs(),
      (error) => {
        log(`Packs read skipped: ${describe(error)}`)
        return true
      },
    )
    if (packs && !sameValue(packs, state.packs)) state.packs = packs
  }
}
