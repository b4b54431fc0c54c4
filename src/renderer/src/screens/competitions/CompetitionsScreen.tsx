/*
 * Puts the followed competitions above the catalogue of popular ones, both fed by a single read of
 * the page's sources. A follow or a new level reaches the screen through those sources, as no copy
 * is kept here. Each followed tile carries its own alerts menu. With nothing followed, an
 * invitation to browse takes the place of the list, and the catalogue still stands below it.
 */
import { Trophy48Regular } from '@fluentui/react-icons/svg/trophy'
import { useMemo } from 'react'
import { CompetitionsBoard } from '../../../../core/ui/competitions/CompetitionsBoard'
import { CompetitionsCopy } from '../../../../core/ui/competitions/CompetitionsCopy'
import { Attribution } from '../../../../core/ui/match/Attribution'
import { LevelMenu } from '../../app/followable/LevelMenu'
import { nav } from '../../app/navigation/nav'
import { Footer } from '../../app/remote/Footer'
import { type PageReads, usePage } from '../../app/remote/usePage'
import { EmptyState } from '../../components/EmptyState'
import { Catalogue } from './Catalogue'
import styles from './CompetitionsScreen.module.css'
import { CompetitionTile, TileGrid } from './CompetitionTile'

/** The Competitions tab: the followed ones, and the popular ones of each sport. */
export function CompetitionsScreen() {
  const page = usePage()
  const { follows, state } = page.sources
  // One entry for each followed competition, so a sport can occur twice. An empty list means that
  // nothing is followed, and the footer is then left out.
  const sports = follows.all.competitions.map(({ sport }) => sport)
  return (
    <div className={styles.screen}>
      <Followed page={page} />
      <Catalogue page={page} />
      {sports.length > 0 && <Footer sources={Attribution.sources(sports, state.footballGeneration)} />}
    </div>
  )
}

function Followed({ page }: { page: PageReads }) {
  const { follows, state } = page.sources
  // The followed list is joined with the state, so it is built again when either of the two is
  // replaced.
  const competitions = useMemo(() => CompetitionsBoard.followed(state, follows.all), [state, follows])
  if (competitions.length === 0) {
    return (
      <EmptyState
        icon={<Trophy48Regular />}
        title={CompetitionsCopy.emptyTitle}
        description={CompetitionsCopy.emptyText}
        action={{ label: CompetitionsCopy.browse, onClick: () => nav.select('browse') }}
      />
    )
  }
  return (
    <TileGrid label={CompetitionsCopy.followed}>
      {competitions.map((competition) => (
        <CompetitionTile
          key={competition.id}
          page={page}
          competition={competition}
          aside={<LevelMenu page={page} followKey={{ kind: 'competition', id: competition.id }} subtle />}
        />
      ))}
    </TileGrid>
  )
}
