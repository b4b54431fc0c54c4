/*
 * Draws a slider for the bar's scale and sends each move on at once. The slider works in percent
 * and everything outside it in fractions, so values are multiplied by 100 on the way in and
 * divided on the way out. A pending pick is kept beside the scale in force, and sizePick settles
 * which of them is shown.
 */
import { Slider } from '@fluentui/react-components'
import { SettingsCopy } from '../../../../../core/ui/settings/SettingsCopy'
import { sizePick } from '../../../../../core/ui/settings/sizePick'
import { barScaleRange } from '../../../../../shared/barSizes'
import { api, send } from '../../../app/bridge'
import type { CardIds } from '../../../components/settings/CardWords'
import { useWaitingPick } from '../controls/useWaitingPick'
import styles from './SizeSlider.module.css'

/** In percent. */
const sizeSlider = { min: barScaleRange.min * 100, max: barScaleRange.max * 100, step: 10 }

interface SizeSliderProps {
  ids: CardIds
  /** The scale in force. */
  chosen: number
  disabled: boolean
}

/** The score bar's size. The bar follows every step of a drag, so the hand sees what it does. */
export function SizeSlider({ ids, chosen, disabled }: SizeSliderProps) {
  const [pick, setPick] = useWaitingPick(sizePick, chosen)
  const shown = sizePick.shownSize(pick, chosen)
  const words = SettingsCopy.scoreBarSizeValue(shown)
  // Rounding drops floating point residue: 1.1 * 100 is 110.00000000000001 and becomes 110. The
  // clamp then keeps the thumb on the track, while the words are made from the unclamped scale.
  const percent = Math.min(Math.max(Math.round(shown * 100), sizeSlider.min), sizeSlider.max)
  // A move to 120 records and sends 1.2.
  const move = (value: number) => {
    setPick(sizePick.picked(pick, value / 100))
    send(api.bar.setScale(value / 100))
  }
  return (
    <>
      <span className={styles.reading} aria-hidden="true">
        {words}
      </span>
      <Slider
        className={styles.slider}
        aria-labelledby={ids.titleId}
        aria-describedby={ids.descriptionId}
        aria-valuetext={words}
        {...sizeSlider}
        value={percent}
        disabled={disabled}
        onChange={(_, data) => move(data.value)}
      />
    </>
  )
}
