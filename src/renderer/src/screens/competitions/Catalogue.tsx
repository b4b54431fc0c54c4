/*
 * Offers the popular competitions of one sport at a time, with pills to switch between the served
 * sports. The picked sport lives in this component, while the competitions come from the page's
 * snapshot. That one sport decides the pressed pill, the tiles and where the button to Browse
 * leads. Where no tile is left, the text depends on the catalogue: if it has entries for the sport
 * they are all followed, otherwise they are still loading.
 */
import { Button } from '@fluentui/react-components'
import { useMemo, useState } from 'react'
import type { Sport } from '../../../../core/model/Sport'
import { SportStyle } from '../../../../core/model/SportStyle'
import { SportOrder } from '../../../../core/shell/SportOrder'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { CompetitionsBoard } from '../../../../core/ui/competitions/CompetitionsBoard'
import { CompetitionsCopy } from '../../../../core/ui/competitions/CompetitionsCopy'
import { sportIcon } from '../../app/followable/sportIcon'
import { nav } from '../../app/navigation/nav'
import type { PageReads } from '../../app/remote/usePage'
import { SectionHeader } from '../../components/SectionHeader'
import { PillGroup, TogglePill } from '../../components/TogglePill'
import styles from './Catalogue.module.css'
import { CompetitionTile, TileGrid } from './CompetitionTile'

/** The popular competitions of one sport, and the way to all of them. */
export function Catalogue({ page }: { page: PageReads }) {
  const { state, follows, settings } = page.sources
  const [chosen, choose] = useState<Sport>()
  const sports = SportOrder.ordered(state.servedSports, settings.favouriteSports)
  // The pick counts only while its sport is served. With football and ice hockey served in that
  // order and nothing picked, it is football; with none served yet, football stands in, so the
  // lines below have a sport to work with.
  const sport = sports.find((served) => served === chosen) ?? sports[0] ?? 'football'
  const { inSentence } = SportStyle.of(sport)
  // Worked out again only when state, follows or the sport is another value, so a change made
  // inside the same object would go unnoticed.
  const popular = useMemo(() => CompetitionsBoard.toFind(state, follows.all, sport), [state, follows, sport])
  return (
    <section className={styles.catalogue} aria-label={CompetitionsCopy.catalogue}>
      <SectionHeader title={CompetitionsCopy.find} />
      <PillGroup label={BrowseCopy.sport}>
        {sports.map((served) => (
          <TogglePill
            key={served}
            icon={sportIcon(served)}
            pressed={served === sport}
            onClick={() => choose(served)}
          >
            {SportStyle.of(served).name}
          </TogglePill>
        ))}
      </PillGroup>
      {popular.length > 0 ? (
        <TileGrid label={CompetitionsCopy.popular(inSentence)}>
          {popular.map((competition) => (
            <CompetitionTile key={competition.id} page={page} competition={competition} />
          ))}
        </TileGrid>
      ) : (
        <p className={styles.note}>
          {state.catalog[sport]?.length ? CompetitionsCopy.allFollowed : CompetitionsCopy.loading}
        </p>
      )}
      <div>
        <Button onClick={() => nav.router.findTeams(sport)}>
          {CompetitionsCopy.allInBrowse(inSentence)}
        </Button>
      </div>
    </section>
  )
}
