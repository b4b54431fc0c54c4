/*
 * Draws a tile for each served sport and shows which ones are favourites. The component keeps no
 * state of its own: a press only sends toggleFavourite over the bridge, and the tick changes once
 * a new snapshot brings other settings. The tiles follow the order of servedSports, not the order
 * of picking.
 */
import { FavouriteSports } from '../../../../core/ui/onboarding/FavouriteSports'
import { OnboardingCopy } from '../../../../core/ui/onboarding/OnboardingCopy'
import { api, send } from '../../app/bridge'
import { sportIcon } from '../../app/followable/sportIcon'
import { appStateOf } from '../../app/snapshot/rebuild'
import { useSnapshot } from '../../app/snapshot/useSnapshot'
import { sportName } from '../../app/sportName'
import { SportGrid, SportTile } from '../../components/SportTile'
import styles from './SportsStep.module.css'
import { StepHeading } from './StepHeading'

const { sportsTitle, sportsStepLine } = OnboardingCopy

/** The favourite sports, in the order of picking. No tile ever moves under the person's hand. */
export function SportsStep() {
  const state = useSnapshot((snapshot) => appStateOf(snapshot.state))
  const favourites = useSnapshot(({ settings }) => settings.favouriteSports)
  return (
    <>
      <StepHeading title={sportsTitle} line={sportsStepLine} />
      <div className={styles.tiles}>
        <SportGrid label={sportsTitle}>
          {state.servedSports.map((sport) => {
            // The rank is the sport's place among the favourites and is undefined for a sport that
            // isn't one. The test is against undefined and not for truth, so that no number could
            // pass for unpicked. The rank is also read out as the tile's detail.
            const rank = FavouriteSports.rank(sport, favourites)
            const isPicked = rank !== undefined
            return (
              <SportTile
                key={sport}
                name={sportName(sport, state)}
                icon={sportIcon(sport)}
                detail={isPicked ? FavouriteSports.accessibilityValue(rank) : undefined}
                selected={isPicked}
                onOpen={() => send(api.onboarding.toggleFavourite(sport))}
              />
            )
          })}
        </SportGrid>
      </div>
    </>
  )
}
