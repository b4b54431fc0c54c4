import type { CompetitionSummary } from '../../../model/CompetitionSummary'
import { CuratedCompetitions } from '../../../theme/CuratedCompetitions'
import { curatedRow } from './curatedRow'
import { PopularList } from './PopularList'

/** The football competitions that stand out, by the ids of a catalogue. */
export interface FootballFame {
  /** The most followed first. */
  readonly popular: readonly string[]
  /** All that have colours of their own. */
  readonly curated: ReadonlySet<string>
}

export const FootballFame = {
  none: { popular: [], curated: new Set() } as FootballFame,

  /** Where the catalogue numbers football another way than the curated tables, it is read whole. */
  make(catalog: readonly CompetitionSummary[], generation?: number): FootballFame {
    const hasCuratedIds = PopularList.idsAreCurated(generation)
    const ids = new Map<string, string>()
    for (const entry of CuratedCompetitions.footballEntries) {
      const id = hasCuratedIds ? entry.id : curatedRow(entry, catalog)?.id
      if (entry.id !== undefined && id !== undefined && !ids.has(entry.id)) ids.set(entry.id, id)
    }
    return {
      popular: PopularList.footballCompetitionIds.flatMap((id) => ids.get(id) ?? []),
      curated: new Set(ids.values()),
    }
  },
}
