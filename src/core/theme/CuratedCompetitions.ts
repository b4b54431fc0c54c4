import { ShortName } from '../renderers/ShortName'
import { footballRows, titleRows } from './curatedCompetitionRows'
import type { PatternKind } from './Identity'

export interface CuratedColours {
  primary: number
  secondary: number
  accent?: number
  pattern: PatternKind
}

/** A football competition with colours of its own. */
export interface CuratedCompetition extends CuratedColours {
  /** As the first generation of the service's football data numbers it. */
  id?: string
  name: string
  country?: string
}

/** An esports title, whose colours all its competitions wear. */
export interface CuratedTitle extends CuratedColours {
  slugs: readonly string[]
}

const footballEntries = footballRows.map(
  ([id, name, country, ...colours]): CuratedCompetition => ({ id, name, country, ...coloursOf(colours) }),
)
const titles = titleRows.map(([slugs, ...colours]): CuratedTitle => ({ slugs, ...coloursOf(colours) }))

export const CuratedCompetitions = {
  footballEntries,

  /** By name within a country, since several countries have a "Serie A"; else by id. */
  football(id: string, name: string, country?: string): CuratedCompetition | undefined {
    indexes ??= buildIndexes()
    const named = country === undefined ? undefined : indexes.byName.get(nameKey(name, country))
    return named ?? indexes.byId.get(id)
  },

  title: (slug: string | undefined): CuratedTitle | undefined =>
    slug === undefined ? undefined : titles.find((row) => row.slugs.includes(slug)),
}

interface Indexes {
  byName: Map<string, CuratedCompetition>
  byId: Map<string, CuratedCompetition>
}
let indexes: Indexes | undefined

function buildIndexes(): Indexes {
  const byName = new Map<string, CuratedCompetition>()
  const byId = new Map<string, CuratedCompetition>()
  for (const row of footballEntries) {
    if (row.country !== undefined) byName.set(nameKey(row.name, row.country), row)
    if (row.id !== undefined) byId.set(row.id, row)
  }
  return { byName, byId }
}

const nameKey = (name: string, country: string): string => `${ShortName.key(name)}\0${country}`

function coloursOf([pattern, primary, secondary, accent]: [
  PatternKind,
  number,
  number,
  number?,
]): CuratedColours {
  return { primary, secondary, ...(accent !== undefined && { accent }), pattern }
}
