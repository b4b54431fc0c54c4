import { RecentAnswers } from '../../base/RecentAnswers'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { Sport } from '../../model/Sport'
import { SportStyle } from '../../model/SportStyle'
import { AliasMatch } from '../../nicknames/AliasMatch'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { SportMark } from '../../renderers/SportMark'
import { countryName } from '../../text/countryName'
import { firstOfEach } from './firstOfEach'
import { sortedBy } from './sortedBy'

/** The competitions of one country or one game. */
export interface CatalogGroup {
  heading: string
  competitions: readonly CompetitionSummary[]
}

interface Input {
  catalog: readonly CompetitionSummary[]
  sport: Sport
  query: string
  registry: RendererRegistry
}

/** A list of a thousand leagues is drawn on every keystroke, follow and live answer. */
const recent = new RecentAnswers<Input, CatalogGroup[]>(
  4,
  (a, b) =>
    a.catalog === b.catalog && a.sport === b.sport && a.query === b.query && a.registry === b.registry,
)

/** A sport's competitions from A to Z. */
export const BrowseModel = {
  /** Narrowed to the competitions that the query finds by their name, heading or tag; the sport's name finds all. */
  groups(
    catalog: readonly CompetitionSummary[],
    sport: Sport,
    query: string,
    registry: RendererRegistry,
  ): CatalogGroup[] {
    const input = { catalog, sport, query, registry }
    return recent.value(input, () => makeGroups(input))
  },
}

function makeGroups({ catalog, sport, query, registry }: Input): CatalogGroup[] {
  const isHit = matcher(query)
  const { name, inSentence } = SportStyle.of(sport)
  const findsAll = [name, inSentence].map(AliasMatch.fold).includes(AliasMatch.fold(query))
  const groups = new Map<string, CompetitionSummary[]>()
  for (const row of firstOfEach(catalog)) {
    if (row.sport !== sport) continue
    const heading = headingOf(row, registry)
    const tag = SportMark.title(row.title)?.tag ?? SportStyle.of(sport).tag ?? ''
    const isFound = [row.name, heading, row.country ?? '', tag, row.title ?? ''].some(isHit)
    if (!isFound && !findsAll) continue
    const group = groups.get(heading)
    if (group) group.push(row)
    else groups.set(heading, [row])
  }
  return sortedBy([...groups], ([heading]) => [heading]).map(([heading, rows]) => ({
    heading,
    competitions: sortedBy(rows, ({ name }) => [name]),
  }))
}

/** Finds a text by any part of it, and by its beginning however that is written: "dota2" or "Counter Strike". */
function matcher(query: string): (text: string) => boolean {
  const needle = query.trim().toLowerCase()
  const folded = AliasMatch.fold(needle)
  return (text) =>
    text.toLowerCase().includes(needle) || (folded !== '' && AliasMatch.fold(text).startsWith(folded))
}

function headingOf({ sport, title, country }: CompetitionSummary, registry: RendererRegistry): string {
  if (sport === 'esports') return registry.esports.titleName(title)
  return countryName(country) || (sport === 'football' ? 'World' : SportStyle.of(sport).name)
}
