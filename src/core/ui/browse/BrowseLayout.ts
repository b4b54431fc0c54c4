import type { Sport } from '../../model/Sport'

/** In the order in which they are drawn. */
export const allDiscoverSection = ['liveNow', 'forYou', 'popular', 'moments', 'packs'] as const
export type DiscoverSection = (typeof allDiscoverSection)[number]

/** How many rows each section has, and how many groups the list from A to Z. */
export type DiscoverCounts = { readonly [Section in DiscoverSection]?: number } & { readonly groups: number }

/** What stands on Browse's page of a sport while its catalogue shows. */
export interface BrowseLayout {
  sections: DiscoverSection[]
  showsAllCompetitionsLabel: boolean
  showsPandaScoreFooter: boolean
  isEmpty: boolean
}

export const BrowseLayout = {
  make(sport: Sport, showsSections: boolean, counts: DiscoverCounts): BrowseLayout {
    const sections = allDiscoverSection.filter((section) => showsSections && (counts[section] ?? 0) > 0)
    const isEmpty = sections.length === 0 && counts.groups === 0
    return {
      sections,
      isEmpty,
      showsAllCompetitionsLabel: showsSections && counts.groups > 0,
      showsPandaScoreFooter: sport === 'esports' && !isEmpty,
    }
  },
}
