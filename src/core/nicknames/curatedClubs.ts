import { lookUp } from '../base/lookUp'
import { type CuratedTeam, CuratedTeams } from '../theme/CuratedTeams'
import { AliasMatch } from './AliasMatch'
import { AliasRow, type AliasTable } from './AliasRow'

/** Followed clubs as the nickname table has them, by the ids that they were followed by. */
export type RenumberedClubs = ReadonlyMap<string, AliasRow>

/** The country in which the clubs under a league header play. */
const groupCountries: Readonly<Record<string, string>> = {
  'Premier League': 'England',
  'La Liga': 'Spain',
  Bundesliga: 'Germany',
  'Serie A': 'Italy',
  'Ligue 1': 'France',
}

/** The club in the nickname table, if that names exactly one team like it. */
export function clubIn(
  { rows }: AliasTable,
  { names, group = '' }: Pick<CuratedTeam, 'names' | 'group'>,
): AliasRow | undefined {
  const wanted = new Set(names.map(AliasMatch.fold))
  const country = lookUp(groupCountries, group)
  const [club, ...others] = rows.filter(
    (row) =>
      row.sport === 'football' &&
      !AliasRow.isCompetition(row) &&
      (country === undefined || row.country === country) &&
      [row.name, ...row.aliases].some((name) => wanted.has(AliasMatch.fold(name))),
  )
  return others.length === 0 ? club : undefined
}

/** The well-known club that the first football source numbers so. */
export function curatedClub(id: string): CuratedTeam | undefined {
  return CuratedTeams.all.find((team) => team.sport === 'football' && team.id === id)
}

/** Of teams followed by the ids of the curated clubs, those that the nickname table has too. */
export function renumberedClubs(
  teams: readonly { readonly id: string }[],
  table: AliasTable,
): RenumberedClubs {
  return new Map(
    teams.flatMap(({ id }) => {
      const club = curatedClub(id)
      const row = club && clubIn(table, club)
      return row ? [[id, row]] : []
    }),
  )
}
