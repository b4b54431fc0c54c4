/*
 * Lays out the catalogue view from a pass worked out beforehand: nickname hits first, then the
 * sections in the order the layout names them, then the grouped competitions, and a footer naming
 * the source where one is due. Nothing is sorted here; sections and rows come in the order of the
 * pass. While the pass is absent, only nickname hits can show, with the footer under them for
 * esports. The popular section draws as many rows as its hook allows for the moment and may put
 * team chips for its first league below.
 */
import { memo } from 'react'
import type { CompetitionSummary } from '../../../../core/model/CompetitionSummary'
import type { SearchResult } from '../../../../core/model/SearchResult'
import type { Sport } from '../../../../core/model/Sport'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { BrowseDiscover } from '../../../../core/ui/browse/BrowseDiscover'
import type { DiscoverSection } from '../../../../core/ui/browse/BrowseLayout'
import type { BrowseLiveAnswer } from '../../../../core/ui/browse/BrowseLiveModel'
import type { LocalPass } from '../../../../core/ui/browse/LocalPass'
import { CompetitionRow } from '../../app/followable/CompetitionRow'
import { Footer } from '../../app/remote/Footer'
import type { ListReads, PageReads } from '../../app/remote/usePage'
import { RowSection } from '../../components/rows/RowSection'
import { SectionHeader } from '../../components/SectionHeader'
import { CompetitionGroups } from './CompetitionGroups'
import { LeagueTeamChips } from './LeagueTeamChips'
import { LiveSection } from './LiveSection'
import { MomentsSection } from './MomentsSection'
import { PacksSection } from './PacksSection'
import { ResultSections } from './SearchResults'
import { useRowsToDraw } from './useRowsToDraw'

interface CatalogListProps {
  page: PageReads
  live: BrowseLiveAnswer
  sport: Sport
  /** What goes by the nickname typed. */
  hits: SearchResult
  /** Absent while the sport's competitions haven't loaded. */
  pass: LocalPass | undefined
}

/** What a person can find without asking the service: picks to begin with, then every competition from A to Z. */
export function CatalogList({ page, live, sport, hits, pass }: CatalogListProps) {
  // Counted apart from the pass, since hits can be there before the sport's competitions are. For
  // esports they also bring the footer when the layout doesn't ask for it.
  const hasHits = hits.teams.length + hits.competitions.length > 0
  return (
    <>
      {hasHits && <ResultSections page={page} result={hits} />}
      {pass?.layout.sections.map((section) => (
        <Discovered key={section} section={section} {...{ page, live, sport, pass }} />
      ))}
      {pass && pass.groups.length > 0 && (
        <div>
          {pass.layout.showsAllCompetitionsLabel && <SectionHeader title={BrowseCopy.allCompetitions} />}
          <CompetitionGroups key={sport} page={page.list} groups={pass.groups} />
        </div>
      )}
      {(pass?.layout.showsPandaScoreFooter || (sport === 'esports' && hasHits)) && (
        <Footer sources={['pandascore']} />
      )}
    </>
  )
}

/**
 * `pass` is required here although the list's own may be absent: the sections are read from its
 * layout, so without it there is none to draw.
 */
function Discovered(props: Omit<CatalogListProps, 'hits'> & { section: DiscoverSection; pass: LocalPass }) {
  const { section, page, live, sport, pass } = props
  switch (section) {
    case 'liveNow':
      return <LiveSection page={page} matches={pass.liveRows} live={live} sport={sport} />
    case 'forYou':
      return (
        <RowSection title={BrowseCopy.sections.forYou}>
          {pass.forYouRows.map(({ competition, reason }) => (
            <CompetitionRow
              key={competition.id}
              page={page}
              competition={competition}
              caption={BrowseDiscover.caption(reason, competition)}
            />
          ))}
        </RowSection>
      )
    case 'popular':
      // The key gives each sport its own instance, so the number of rows drawn for one sport isn't
      // carried over to the next.
      return <Popular key={sport} page={page.list} sport={sport} competitions={pass.popularRows} />
    case 'moments':
      return <MomentsSection page={page} rows={pass.momentRows} />
    case 'packs':
      return <PacksSection packs={pass.packRows} />
  }
}

interface PopularProps {
  page: ListReads
  sport: Sport
  competitions: readonly CompetitionSummary[]
}

/** A league without a table names its teams nowhere else, so the first one's stand under the list. */
const Popular = memo(function Popular({ page, sport, competitions }: PopularProps) {
  const [first] = competitions
  const count = useRowsToDraw(competitions.length)
  // With an empty list `first` is undefined and the comparison with false fails, so no chips are
  // offered. In handball a first league with `standings: false` gets them; the same league in
  // second place doesn't.
  const offersTeams = sport !== 'football' && sport !== 'esports' && first?.capabilities.standings === false
  return (
    <RowSection
      title={BrowseCopy.sections.popular}
      foot={offersTeams && <LeagueTeamChips page={page} competition={first} />}
    >
      {competitions.slice(0, count).map((competition) => (
        <CompetitionRow key={competition.id} page={page} competition={competition} caption="" />
      ))}
    </RowSection>
  )
})
