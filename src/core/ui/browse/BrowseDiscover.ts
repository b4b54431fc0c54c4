import { IslandContent } from '../../content/IslandContent'
import { FollowsState } from '../../follows/FollowsState'
import { allCompetitionTier, type CompetitionSummary, CompetitionTier } from '../../model/CompetitionSummary'
import { type Event, Phase } from '../../model/Event'
import type { Sport } from '../../model/Sport'
import type { SportInfo } from '../../model/SportInfo'
import { joinKnown } from '../../nicknames/joinKnown'
import type { SearchScope } from '../../nicknames/SearchScope'
import { PeriodSportLeagues } from '../../renderers/PeriodSportLeagues'
import type { SportRenderer } from '../../renderers/SportRenderer'
import { CapabilityBadges } from './CapabilityBadges'
import { firstOfEach } from './firstOfEach'
import { FootballFame } from './popular/FootballFame'
import { PopularList } from './popular/PopularList'
import { sortedBy } from './sortedBy'

/** The button under the Live now rows. */
export interface LiveToggle {
  title: string
  accessibilityLabel: string
}

/** Compares as a pair, the smaller the more famous. */
type FameKey = readonly [primary: number, secondary: number]
type Tiers = ReadonlyMap<string, CompetitionTier>

const liveCollapsed = 3
const liveExpandedMax = 30
/** The most popular esports competitions shown. */
const popularMax = 10

/** The sections that Browse shows of a sport while nothing is typed. */
export const BrowseDiscover = {
  showsSections: (scope: SearchScope, query: string): boolean => scope === 'teams' && query.trim() === '',

  /** The slugs of the esports titles in the service's order. */
  titleOrder: (sports: readonly SportInfo[]): string[] =>
    sports.find(({ key }) => key === 'esports')?.titles.map(({ slug }) => slug) ?? [],

  /** By competition; the first row that carries a tier counts. */
  tiers(catalog: readonly CompetitionSummary[]): Map<string, CompetitionTier> {
    const rated = catalog.flatMap(({ id, tier }) => (tier === undefined ? [] : [[id, tier] as const]))
    return new Map(rated.toReversed())
  },

  /** How famous a competition is among those of its sport. */
  fame(
    competitionId: string,
    sport: Sport,
    title: string | undefined,
    tiers: Tiers,
    titleOrder: readonly string[],
    { popular, curated }: FootballFame,
  ): FameKey {
    if (sport === 'esports') return [tierRank(tiers.get(competitionId)), titlePlace(title, titleOrder)]
    if (sport !== 'football') return [PeriodSportLeagues.rank(competitionId), 0]
    const place = popular.indexOf(competitionId)
    if (place >= 0) return [place, 0]
    return [PopularList.footballCompetitionIds.length + (curated.has(competitionId) ? 0 : 1), 0]
  },

  /** The competitions to begin with, followed or not. */
  popular(
    sport: Sport,
    catalog: readonly CompetitionSummary[],
    titleOrder: readonly string[],
    generation?: number,
  ): CompetitionSummary[] {
    if (sport === 'football') return PopularList.footballCompetitions(catalog, generation)
    const rows = catalog.filter((row) => row.sport === sport)
    if (sport !== 'esports') {
      return sortedBy(firstOfEach(rows), ({ id, name }) => [PeriodSportLeagues.rank(id), name, id])
    }
    const top = rows.filter(({ tier }) => tier === 'S' || tier === 'A')
    return sortedBy(firstOfEach(top), ({ id, name, tier, title }) => [
      tierRank(tier),
      titlePlace(title, titleOrder),
      name,
      id,
    ]).slice(0, popularMax)
  },

  /** Under a suggestion: "Arsenal plays here, no table" */
  caption: (reason: string, competition: CompetitionSummary): string =>
    joinKnown(reason, CapabilityBadges.text(competition)),

  // --- Live now ---

  /** A sport's matches in play: the followed ones first, then by fame. Sides must be known where there are any. */
  live(
    matches: readonly Event[],
    sport: Sport,
    follows: FollowsState,
    tiers: Tiers,
    titleOrder: readonly string[],
    footballFame: () => FootballFame,
  ): Event[] {
    const rows = matches.filter(
      (match) =>
        match.sport === sport &&
        Phase.isInPlay(match.status.phase) &&
        (sport === 'formula-1' || (match.home && match.away)),
    )
    // Making the fame may take reading the whole catalogue.
    const fame = sport === 'football' && rows.length > 0 ? footballFame() : FootballFame.none
    const isFollowed = FollowsState.reader({ ...follows, moments: [] })
    return sortedBy(rows, (match) => [
      isFollowed(match) ? 0 : 1,
      ...BrowseDiscover.fame(match.competitionId, sport, match.title, tiers, titleOrder, fame),
      match.startTime,
      match.id,
    ])
  },

  shownLive: (rows: readonly Event[], isExpanded: boolean): readonly Event[] =>
    rows.slice(0, isExpanded ? liveExpandedMax : liveCollapsed),

  liveToggle(total: number, isExpanded: boolean): LiveToggle | undefined {
    if (total <= liveCollapsed) return undefined
    if (isExpanded) return { title: 'Show fewer', accessibilityLabel: 'Show fewer live matches' }
    if (total <= liveExpandedMax) {
      return { title: `Show all ${total} live`, accessibilityLabel: `Show all ${total} live matches` }
    }
    return {
      title: `Show top ${liveExpandedMax} of ${total} live`,
      accessibilityLabel: `Show the top ${liveExpandedMax} of ${total} live matches`,
    }
  },

  /** "Live, Football, Arsenal 2, Chelsea 1, 63 minutes, Premier League" */
  liveRowLabel(
    event: Event,
    renderer: SportRenderer,
    timeZone: string,
    now: number,
    hidesScores: boolean,
  ): string {
    const source = {
      event,
      renderer,
      timeZone,
      now,
      hidesScores,
      colours: {},
      artworkKinds: new Set<never>(),
    }
    const spoken = IslandContent.accessibilityLabel(IslandContent.make(source))
    const saysLive = IslandContent.clock(event, renderer, timeZone, now, hidesScores).text === 'Live'
    return `${saysLive ? '' : 'Live, '}${spoken}, ${event.competitionName}`
  },
}

/** One without a tier ranks below the lowest. */
function tierRank(tier: CompetitionTier | undefined): number {
  return tier === undefined ? allCompetitionTier.length : CompetitionTier.rank(tier)
}

/** Titles that the service doesn't list come last. */
function titlePlace(title: string | undefined, titleOrder: readonly string[]): number {
  const place = title === undefined ? -1 : titleOrder.indexOf(title)
  return place < 0 ? titleOrder.length : place
}
