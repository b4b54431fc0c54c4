/*
 * Lets the person choose which sport's teams are shown. The choice is held by the caller: a press
 * only reports the sport through onPick, and the selected tile changes when the new sport comes
 * back as a prop.
 */
import type { Sport } from '../../../../../core/model/Sport'
import type { SportInfo } from '../../../../../core/model/SportInfo'
import { sportIcon } from '../../../app/followable/sportIcon'
import { sportName } from '../../../app/sportName'
import { SportGrid, SportTile } from '../../../components/SportTile'
import { StepCopy } from '../StepCopy'

interface SportTabsProps {
  sports: readonly Sport[]
  /** The one whose teams are shown. */
  sport: Sport
  /**
   * Handed to sportName, which takes the tile's name from the sport and this list.
   */
  state: { readonly sports: readonly SportInfo[] }
  onPick: (sport: Sport) => void
}

/** A pill for each sport, as in Browse. */
export function SportTabs({ sports, sport: shown, state, onPick }: SportTabsProps) {
  return (
    <SportGrid label={StepCopy.sport} compact="always">
      {sports.map((sport) => (
        <SportTile
          key={sport}
          name={sportName(sport, state)}
          icon={sportIcon(sport)}
          selected={sport === shown}
          onOpen={() => onPick(sport)}
        />
      ))}
    </SportGrid>
  )
}
