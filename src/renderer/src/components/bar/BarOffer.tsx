/*
 * Draws a line that says the bar is hidden, with a button to show it this time. Both the press and
 * the pointer's coming and going are passed to the caller, who decides how long the offer stays.
 */
import { useId } from 'react'
import { SettingsCopy } from '../../../../core/ui/settings/SettingsCopy'
import styles from './BarOffer.module.css'
import { BarPlate } from './BarPlate'

interface BarOfferProps {
  onShowThisTime: () => void
  onHover?: (isInside: boolean) => void
}

/** What stands in the bar's place for a moment when another application fills the screen. */
export function BarOffer({ onShowThisTime, onHover }: BarOfferProps) {
  // Ties the line to the button, whose own words don't say what would be shown.
  const line = useId()
  return (
    <BarPlate className={styles.offer} onHover={onHover}>
      <span id={line} className={styles.line} role="status">
        {SettingsCopy.hiddenInFullScreen}
      </span>
      <button type="button" className={styles.button} aria-describedby={line} onClick={onShowThisTime}>
        {SettingsCopy.showThisTime}
      </button>
    </BarPlate>
  )
}
