import type { Sport } from '../../model/Sport'
import { allDataVendor, DataVendor } from './DataVendor'

/** The credit under data. */
export const Attribution = {
  /** "Source: Highlightly, PandaScore"; nothing where no known source is named. */
  text(sources: readonly string[]): string | undefined {
    const names = allDataVendor
      .filter((vendor) => sources.includes(DataVendor.sourceKey(vendor)))
      .map(DataVendor.name)
    // OpenDota only adds live numbers to matches of PandaScore.
    if (sources.includes('pandascore') && sources.includes('opendota')) names.push('OpenDota')
    return names.length > 0 ? `Source: ${names.join(', ')}` : undefined
  },

  /** The sources behind these sports. */
  sources(sports: readonly Sport[], footballGeneration?: number): string[] {
    const vendors = new Set(sports.map((sport) => DataVendor.of(sport, footballGeneration)))
    return allDataVendor.filter((vendor) => vendors.has(vendor)).map(DataVendor.sourceKey)
  },
}
