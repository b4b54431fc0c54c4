import { lookUp } from '../../base/lookUp'
import { sameValue } from '../../base/values'
import { FollowsState } from '../../follows/FollowsState'
import { type CompetitionSummary, CompetitionTier } from '../../model/CompetitionSummary'
import type { Event } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import { countryName } from '../../text/countryName'
import { BrowseDiscover } from './BrowseDiscover'
import { firstOfEach } from './firstOfEach'
import { FootballFame } from './popular/FootballFame'
import { sortedBy } from './sortedBy'

/** What suggestions are made from, besides the follows. */
export interface ForYouInputs {
  readonly sport: Sport
  readonly catalog: readonly CompetitionSummary[]
  /** The competitions of every followed team, by team. */
  readonly teamCompetitionIds: Sets
  /** The competitions that every followed player is about to play in or has just played in, by player. */
  readonly playerCompetitionIds: Sets
  /** The slugs of the esports titles in the service's order. */
  readonly titleOrder: readonly string[]
  /** Which numbering the football ids follow, once it is known. */
  readonly generation?: number
}

type Sets = Readonly<Record<string, ReadonlySet<string>>>
type ById<T> = Readonly<Record<string, T>>

export const ForYouInputs = {
  make: (
    sport: Sport,
    catalog: readonly CompetitionSummary[],
    teamDetails: ById<{ readonly competitions: readonly { readonly id: string }[] }>,
    playerDetails: ById<{ readonly next: readonly Event[]; readonly last: readonly Event[] }>,
    titleOrder: readonly string[],
    generation?: number,
  ): ForYouInputs => ({
    sport,
    catalog,
    teamCompetitionIds: idsOf(teamDetails, ({ competitions }) => competitions.map(({ id }) => id)),
    playerCompetitionIds: idsOf(playerDetails, ({ next, last }) =>
      [...next, ...last].map(({ competitionId }) => competitionId),
    ),
    titleOrder,
    ...(generation !== undefined && { generation }),
  }),
}

function idsOf<Detail>(details: ById<Detail>, idsIn: (detail: Detail) => string[]): Sets {
  return Object.fromEntries(Object.entries(details).map(([id, detail]) => [id, new Set(idsIn(detail))]))
}

/** A competition that the person may want to follow, and why. */
export interface ForYouRow {
  competition: CompetitionSummary
  reason: string
  /** How many followed teams and players take part. */
  followedCount: number
}

/**
 * The suggestions of the moment they were made: one that the person follows keeps its place until something
 * else changes.
 */
export interface ForYouSnapshot {
  readonly inputs: ForYouInputs
  readonly follows: FollowsState
}

const max = 6

export const ForYouSnapshot = {
  updated(held: ForYouSnapshot | undefined, inputs: ForYouInputs, follows: FollowsState): ForYouSnapshot {
    if (!held || !sameValue(held.inputs, inputs)) return { inputs, follows }
    // With the list that the next draw brings again, that draw needn't compare a thousand rows.
    return held.inputs.catalog === inputs.catalog ? held : { ...held, inputs }
  },

  /** The best few. `titleName` names an esports title by its slug. */
  rows({ inputs, follows }: ForYouSnapshot, titleName: (slug: string) => string): ForYouRow[] {
    const { sport, titleOrder, generation } = inputs
    const catalog = firstOfEach(inputs.catalog.filter((row) => row.sport === sport))
    const followedIds = FollowsState.competitionIds(follows)
    const names = namesBehind(inputs, follows)
    const moreLike = moreLikeFollowed(
      catalog.filter(({ id }) => followedIds.has(id)),
      titleName,
    )
    const rows = catalog.flatMap((competition): ForYouRow[] => {
      if (followedIds.has(competition.id) || isFriendlies(competition)) return []
      const playing = names.get(competition.id) ?? []
      const reason = playing.length > 0 ? playHere(playing) : moreLike(competition)
      return reason === undefined ? [] : [{ competition, reason, followedCount: playing.length }]
    })
    if (rows.length === 0) return []
    const tiers = BrowseDiscover.tiers(inputs.catalog)
    const fame = sport === 'football' ? FootballFame.make(inputs.catalog, generation) : FootballFame.none
    return sortedBy(rows, ({ competition: { id, name, title }, followedCount }) => [
      -followedCount,
      ...BrowseDiscover.fame(id, sport, title, tiers, titleOrder, fame),
      name,
      id,
    ]).slice(0, max)
  },
}

/** The followed teams, then the followed players, that take part in each competition. */
function namesBehind(inputs: ForYouInputs, follows: FollowsState): ReadonlyMap<string, readonly string[]> {
  const names = new Map<string, string[]>()
  const add = (list: readonly { id: string; name: string; sport: string }[], sets: Sets) => {
    for (const { id, name, sport } of list) {
      if (sport !== inputs.sport) continue
      for (const competitionId of lookUp(sets, id) ?? []) {
        names.set(competitionId, [...(names.get(competitionId) ?? []), name])
      }
    }
  }
  add(follows.teams, inputs.teamCompetitionIds)
  add(follows.players, inputs.playerCompetitionIds)
  return names
}

/** Why a competition resembles the followed ones: the same country, or a game followed at its tier or a lower one. */
function moreLikeFollowed(followed: readonly CompetitionSummary[], titleName: (slug: string) => string) {
  const countries = new Set(followed.map(({ country }) => country))
  const worstTiers = new Map<string, number>()
  for (const { title, tier } of followed) {
    if (title === undefined || tier === undefined) continue
    worstTiers.set(title, Math.max(CompetitionTier.rank(tier), worstTiers.get(title) ?? 0))
  }
  return ({ sport, country, title, tier }: CompetitionSummary): string | undefined => {
    if (sport === 'football' && country !== undefined && country !== 'World' && countries.has(country)) {
      return `More from ${countryName(country)}`
    }
    if (sport !== 'esports' || title === undefined || tier === undefined) return undefined
    const worst = worstTiers.get(title)
    return worst !== undefined && CompetitionTier.rank(tier) <= worst ? `More ${titleName(title)}` : undefined
  }
}

function playHere([first, second, ...others]: readonly string[]): string {
  if (second === undefined) return `${first} plays here`
  return `${first} and ${others.length === 0 ? second : `${others.length + 1} more`} play here`
}

/** Every club plays friendlies, so they would always be suggested. */
function isFriendlies({ name }: CompetitionSummary): boolean {
  return name.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase().includes('friendl')
}
