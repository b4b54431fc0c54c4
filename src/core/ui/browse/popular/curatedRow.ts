import { RecentAnswers } from '../../../base/RecentAnswers'
import type { CompetitionSummary } from '../../../model/CompetitionSummary'
import { ShortName } from '../../../renderers/ShortName'
import type { CuratedCompetition } from '../../../theme/CuratedCompetitions'

type Catalog = readonly CompetitionSummary[]
type Named = Pick<CuratedCompetition, 'name' | 'country'>

/** Every draw of Browse asks for several rows of a catalogue of a thousand. */
const indexes = new RecentAnswers<Catalog, ReadonlyMap<string, CompetitionSummary>>(4)

/** A catalogue's row of a curated competition, by name and country: that holds whatever its ids are. */
export function curatedRow(competition: Named, catalog: Catalog): CompetitionSummary | undefined {
  // The first row of a key wins, so the rows go in from the last.
  const index = indexes.value(catalog, () => new Map(catalog.toReversed().map((row) => [keyOf(row), row])))
  return index.get(keyOf(competition))
}

const keyOf = ({ name, country }: Named): string => `${country ?? ''}\0${ShortName.key(name)}`
