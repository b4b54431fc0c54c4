/*
 * Draws the served sports as a grid of tiles, each with its number of competitions and of matches
 * in play; a sport whose catalog isn't there counts 0 competitions. A click only writes the sport
 * to the router, while the highlighted tile is decided by the `selected` prop, so the component
 * holds no choice of its own.
 */
import { memo } from 'react'
import { Phase } from '../../../../core/model/Event'
import type { Sport } from '../../../../core/model/Sport'
import { SportOrder } from '../../../../core/shell/SportOrder'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import { type BrowseLiveAnswer, BrowseLiveModel } from '../../../../core/ui/browse/BrowseLiveModel'
import { sportIcon } from '../../app/followable/sportIcon'
import { nav } from '../../app/navigation/nav'
import type { PageReads } from '../../app/remote/usePage'
import { sportName } from '../../app/sportName'
import { SportGrid, SportTile } from '../../components/SportTile'

interface SportTilesProps {
  page: PageReads
  live: BrowseLiveAnswer
  selected: Sport
  /** Something is looked for: the room belongs to what was found. */
  searching: boolean
}

/** The sports that the service has, the person's own first. */
export const SportTiles = memo(function SportTiles({ page, live, selected, searching }: SportTilesProps) {
  const { state, settings } = page.sources
  // Filtered by phase as well, so a visible match that isn't in play adds nothing to a count. The
  // list is made once and each tile picks its own sport from it: three football matches and one of
  // esports give 3, 1 and 0 for the rest.
  const inPlay = BrowseLiveModel.visibleLive(live, page.now, state.isOffline).filter(({ status }) =>
    Phase.isInPlay(status.phase),
  )
  return (
    <SportGrid label={BrowseCopy.sport} compact={searching ? 'always' : 'narrow'}>
      {SportOrder.ordered(state.servedSports, settings.favouriteSports).map((sport) => (
        <SportTile
          key={sport}
          name={sportName(sport, state)}
          icon={sportIcon(sport)}
          detail={BrowseCopy.competitionCount(state.catalog[sport]?.length ?? 0)}
          liveCount={inPlay.filter((match) => match.sport === sport).length}
          selected={sport === selected}
          onOpen={() => {
            nav.router.browse.sport = sport
          }}
        />
      ))}
    </SportGrid>
  )
})
