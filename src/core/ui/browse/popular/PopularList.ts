/*
 * Offers well-known competitions, clubs and esports organisations, drawn from the curated tables,
 * as rows to open or follow and as chips to search with. The curated football ids hold for one
 * numbering only: elsewhere competitions are matched by name and country, and clubs through the
 * nickname table. Both club lists start from `curatedClubs` and are grouped by `byHeader`.
 * `footballTeams` hands out the curated ids unchecked, so a caller first asks `footballTeamChips`
 * and follows those ids only when it answers undefined.
 */
import { RecentAnswers } from '../../../base/RecentAnswers'
import type { CompetitionSummary } from '../../../model/CompetitionSummary'
import type { ParticipantRef } from '../../../model/Participant'
import type { AliasRow, AliasTable } from '../../../nicknames/AliasRow'
import { clubIn } from '../../../nicknames/curatedClubs'
import { SearchQuery } from '../../../nicknames/SearchQuery'
import { CuratedCompetitions } from '../../../theme/CuratedCompetitions'
import { type CuratedTeam, CuratedTeams } from '../../../theme/CuratedTeams'
import { curatedRow } from './curatedRow'
import { esportsOrgLogoIds, footballCompetitionIds } from './popularTables'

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

/**
 * The table object is the only key. That is enough because the chips are built from the curated
 * clubs and this table alone: the generation decides whether they are needed, not what they hold.
 */
const recentChips = new RecentAnswers<AliasTable, ClubChipGroup[]>(2)

/** Well-known competitions, clubs and organisations to start from. */
export const PopularList = {
  footballCompetitionIds,
  curatedFootballGeneration: CuratedTeams.footballGeneration,
  esportsOrgLogoIds,

  idsAreCurated: (generation: number | undefined): boolean =>
    generation === undefined || generation === PopularList.curatedFootballGeneration,

  footballTeams: (): PopularTeamGroup[] =>
    byHeader(curatedClubs()).map(([header, clubs]) => ({
      header,
      teams: clubs.map(({ id, label }) => ({ id, name: label })),
    })),

  /** The popular competitions that a football catalogue has, the most followed first. */
  footballCompetitions(catalog: readonly CompetitionSummary[], generation?: number): CompetitionSummary[] {
    const hasCuratedIds = PopularList.idsAreCurated(generation)
    return footballCompetitionIds.flatMap((id) => {
      // Under another numbering the same id may belong to another competition, so it isn't even
      // tried. A competition found neither by id nor by name becomes an empty list, which
      // `flatMap` drops: the result may be shorter but keeps its order.
      const sameId = hasCuratedIds ? catalog.find((row) => row.id === id) : undefined
      const curated = CuratedCompetitions.footballEntries.find((entry) => entry.id === id)
      return sameId ?? (curated && curatedRow(curated, catalog)) ?? []
    })
  },

  /** The curated clubs where their ids don't hold. Absent where they do: then `footballTeams` can be followed. */
  footballTeamChips: (generation: number | undefined, table: AliasTable): ClubChipGroup[] | undefined =>
    PopularList.idsAreCurated(generation)
      ? undefined
      : recentChips.value(table, () => makeFootballTeamChips(table)),

  esportsOrgs: (): SearchChip[] =>
    CuratedTeams.all.flatMap(({ sport, names: [label] }) => {
      // A label too short for a remote search yields no query, and so no chip.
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
  // A set keeps the order of insertion, so rows headed A, B, A give A with two rows, then B with
  // one.
  const headers = new Set(rows.map(({ header }) => header))
  return Array.from(headers, (header) => [header, rows.filter((row) => row.header === header)])
}

function makeFootballTeamChips(table: AliasTable): ClubChipGroup[] {
  const chips = curatedClubs().flatMap((club) => {
    const chip = clubChip(club, table)
    return chip ? [{ header: club.header, chip }] : []
  })
  // The header went along with each chip only for the grouping. A header whose clubs all came to
  // nothing has no group.
  return byHeader(chips).map(([header, group]) => ({ header, chips: group.map(({ chip }) => chip) }))
}

/** A club can be followed at once where the nickname table names exactly one team like it. */
function clubChip(club: Club, table: AliasTable): ClubChip | undefined {
  const { label } = club
  const team = clubIn(table, club)
  // The chip keeps the curated label, while the team to follow takes its id and name from the
  // table.
  if (team) return { kind: 'follow', team: teamOf(team), label }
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
