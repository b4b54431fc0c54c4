import { lookUp } from '../../../base/lookUp'
import { RecentAnswers } from '../../../base/RecentAnswers'
import type { CompetitionSummary } from '../../../model/CompetitionSummary'
import type { ParticipantRef } from '../../../model/Participant'
import { AliasMatch } from '../../../nicknames/AliasMatch'
import { AliasRow, type AliasTable } from '../../../nicknames/AliasRow'
import { SearchQuery } from '../../../nicknames/SearchQuery'
import { CuratedCompetitions } from '../../../theme/CuratedCompetitions'
import { type CuratedTeam, CuratedTeams } from '../../../theme/CuratedTeams'
import { curatedRow } from './curatedRow'
import { esportsOrgLogoIds, footballCompetitionIds, groupCountries } from './popularTables'

export interface PopularTeamGroup {
  header: string
  teams: ParticipantRef[]
}

/** A chip that puts its query into the search field. */
export interface SearchChip {
  label: string
  query: string
}

export type ClubChip =
  { kind: 'follow'; team: ParticipantRef; label: string } | { kind: 'search'; chip: SearchChip }

export interface ClubChipGroup {
  header: string
  chips: ClubChip[]
}

interface Club extends CuratedTeam {
  id: string
  label: string
  header: string
}

const curatedFootballGeneration = 1
const recentChips = new RecentAnswers<AliasTable, ClubChipGroup[]>(2)

/** Well-known competitions, clubs and organisations to start from. */
export const PopularList = {
  footballCompetitionIds,
  /** The football ids of the curated tables are of this generation. Under another they may name others. */
  curatedFootballGeneration,
  esportsOrgLogoIds,

  idsAreCurated: (generation: number | undefined): boolean =>
    generation === undefined || generation === curatedFootballGeneration,

  footballTeams: (): PopularTeamGroup[] =>
    byHeader(curatedClubs()).map(([header, clubs]) => ({
      header,
      teams: clubs.map(({ id, label }) => ({ id, name: label })),
    })),

  /** The popular competitions that a football catalogue has, the most followed first. */
  footballCompetitions(catalog: readonly CompetitionSummary[], generation?: number): CompetitionSummary[] {
    const hasCuratedIds = PopularList.idsAreCurated(generation)
    return footballCompetitionIds.flatMap((id) => {
      const sameId = hasCuratedIds ? catalog.find((row) => row.id === id) : undefined
      const curated = CuratedCompetitions.footballEntries.find((entry) => entry.id === id)
      return sameId ?? (curated && curatedRow(curated, catalog)) ?? []
    })
  },

  /** The curated clubs where their ids don't hold. Absent where they do: then `footballTeams` can be followed. */
  footballTeamChips: (generation: number | undefined, table: AliasTable): ClubChipGroup[] | undefined =>
    PopularList.idsAreCurated(generation)
      ? undefined
      : recentChips.value(table, () => footballTeamChips(table)),

  esportsOrgs: (): SearchChip[] =>
    CuratedTeams.all.flatMap(({ sport, names: [label] }) => {
      const query = sport === 'esports' && label !== undefined && SearchQuery.remote(label, sport)
      return label && query ? [{ label, query }] : []
    }),
}

function curatedClubs(): Club[] {
  return CuratedTeams.all.flatMap((team) => {
    const { sport, id, group: header, names } = team
    const [label] = names
    const isListed = sport === 'football' && id !== undefined && header !== undefined && label !== undefined
    return isListed ? [{ ...team, id, header, label }] : []
  })
}

/** In the order in which the headers first come up. */
function byHeader<Row extends { header: string }>(rows: readonly Row[]): [string, Row[]][] {
  const headers = new Set(rows.map(({ header }) => header))
  return Array.from(headers, (header) => [header, rows.filter((row) => row.header === header)])
}

function footballTeamChips({ rows }: AliasTable): ClubChipGroup[] {
  const teams = rows.filter((row) => row.sport === 'football' && !AliasRow.isCompetition(row))
  const chips = curatedClubs().flatMap((club) => {
    const chip = clubChip(club, teams)
    return chip ? [{ header: club.header, chip }] : []
  })
  return byHeader(chips).map(([header, group]) => ({ header, chips: group.map(({ chip }) => chip) }))
}

/** A club can be followed at once where the nickname table names exactly one team like it. */
function clubChip({ names, label, header }: Club, teams: readonly AliasRow[]): ClubChip | undefined {
  const wanted = new Set(names.map(AliasMatch.fold))
  const country = lookUp(groupCountries, header)
  const [team, ...others] = teams.filter(
    (row) =>
      [row.name, ...row.aliases].some((name) => wanted.has(AliasMatch.fold(name))) &&
      (country === undefined || row.country === country),
  )
  if (team && others.length === 0) return { kind: 'follow', team: teamOf(team), label }
  const query = SearchQuery.remote(label, 'football')
  return query === undefined ? undefined : { kind: 'search', chip: { label, query } }
}

function teamOf({ id, name, countryCode, artwork }: AliasRow): ParticipantRef {
  return {
    id,
    name,
    ...(countryCode !== undefined && { countryCode }),
    artwork: artwork ?? { badge: `/v1/img/team/${id}` },
  }
}
