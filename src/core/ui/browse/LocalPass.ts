/*
 * Gathers all that Browse shows of one sport from data that is passed in, so nothing here waits
 * for the service. The grouped list is made on each pass, while the rows of the sections over it
 * are made only when `discovers` is set and are empty lists otherwise. The layout comes last,
 * because it is decided from the number of rows that each of them gave.
 */
import type { FollowsState } from '../../follows/FollowsState'
import type { CompetitionSummary } from '../../model/CompetitionSummary'
import type { Event } from '../../model/Event'
import type { ServedPack } from '../../model/ServedPack'
import type { Sport } from '../../model/Sport'
import type { RendererRegistry } from '../../renderers/RendererRegistry'
import { SportMark } from '../../renderers/SportMark'
import { BrowseDiscover } from './BrowseDiscover'
import { BrowseLayout } from './BrowseLayout'
import { BrowseModel, type CatalogGroup } from './BrowseModel'
import { type ForYouRow, ForYouSnapshot } from './ForYouSnapshot'
import { MomentChooser, type MomentRow } from './MomentChooser'
import { FootballFame } from './popular/FootballFame'

interface Sources {
  sport: Sport
  catalog: readonly CompetitionSummary[]
  query: string
  registry: RendererRegistry
  /** The sections over the list show. */
  discovers: boolean
  /** Of every sport. */
  liveMatches: readonly Event[]
  follows: FollowsState
  suggestions: ForYouSnapshot
  titleOrder: readonly string[]
  /** Of every sport. */
  packs: readonly ServedPack[]
  generation?: number | undefined
}

/** What Browse shows of a sport from what the window already knows. */
export interface LocalPass {
  groups: readonly CatalogGroup[]
  liveRows: readonly Event[]
  forYouRows: readonly ForYouRow[]
  popularRows: readonly CompetitionSummary[]
  momentRows: readonly MomentRow[]
  packRows: readonly ServedPack[]
  layout: BrowseLayout
}

export const LocalPass = {
  make(sources: Sources): LocalPass {
    const { catalog, sport, query, registry, discovers } = sources
    const groups = BrowseModel.groups(catalog, sport, query, registry)
    const rows = discovers ? discoverRows(sources) : noRows
    const layout = BrowseLayout.make(sport, discovers, {
      liveNow: rows.liveRows.length,
      forYou: rows.forYouRows.length,
      popular: rows.popularRows.length,
      moments: rows.momentRows.length,
      packs: rows.packRows.length,
      groups: groups.length,
    })
    return { groups, ...rows, layout }
  },
}

type DiscoverRows = Omit<LocalPass, 'groups' | 'layout'>

/**
 * Passes without sections share these same arrays, so nobody may change them in place.
 */
const noRows: DiscoverRows = { liveRows: [], forYouRows: [], popularRows: [], momentRows: [], packRows: [] }

function discoverRows(sources: Sources): DiscoverRows {
  const { sport, catalog, registry, liveMatches, follows, titleOrder, generation } = sources
  const tiers = BrowseDiscover.tiers(catalog)
  // A function, so that the ranking is worked out only if `live` calls it.
  const fame = () => FootballFame.make(catalog, generation)
  return {
    liveRows: BrowseDiscover.live(liveMatches, sport, follows, tiers, titleOrder, fame),
    forYouRows: ForYouSnapshot.rows(sources.suggestions, (slug) => registry.esports.titleName(slug)),
    popularRows: BrowseDiscover.popular(sport, catalog, titleOrder, generation),
    momentRows: MomentChooser.rows(sport, follows, SportMark.titles, MomentChooser.countries(catalog)),
    packRows: sources.packs.filter((pack) => pack.sport === sport),
  }
}
