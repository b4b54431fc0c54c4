import type { Sport } from '../model/Sport'
import { ShortName } from '../renderers/ShortName'
import { type CuratedTeamRow, esportsTeams, footballClubs } from './curatedTeamRows'

/** A well-known team and its kit. */
export interface CuratedTeam {
  /** The usual name first, then others that people and the service use. */
  names: readonly string[]
  /** As the first generation of the service's data numbers it. */
  id?: string
  sport: Sport
  primary: number
  secondary: number
  /** The league header under which lists show a football club. */
  group?: string
}

const all: readonly CuratedTeam[] = [
  ...Object.entries(footballClubs).flatMap(([group, rows]) =>
    rows.map((row) => ({ ...team('football', row), group })),
  ),
  ...esportsTeams.map((row) => team('esports', row)),
]

export const CuratedTeams = {
  all,
  /** The football source whose ids the tables carry. Under another they may name others. */
  footballGeneration: 1,

  /** By name within the sport, else by id. */
  team(id: string, name: string, sport: Sport): CuratedTeam | undefined {
    indexes ??= buildIndexes()
    return indexes.byName.get(nameKey(sport, name)) ?? indexes.byId.get(id)
  },
}

interface Indexes {
  byName: Map<string, CuratedTeam>
  byId: Map<string, CuratedTeam>
}
let indexes: Indexes | undefined

function buildIndexes(): Indexes {
  const byName = new Map<string, CuratedTeam>()
  const byId = new Map<string, CuratedTeam>()
  for (const row of all) {
    for (const name of row.names) byName.set(nameKey(row.sport, name), row)
    if (row.id !== undefined) byId.set(row.id, row)
  }
  return { byName, byId }
}

const nameKey = (sport: Sport, name: string): string => `${sport}|${ShortName.key(name)}`

function team(sport: Sport, [primary, secondary, names, id]: CuratedTeamRow): CuratedTeam {
  return { names, ...(id !== undefined && { id }), sport, primary, secondary }
}
