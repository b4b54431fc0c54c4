import { Slider } from '@fluentui/react-components'
import { useEffect, useState } from 'react'
import { SettingsPageCopy } from '../../../../../core/ui/settings/SettingsPageCopy'
import { type SizePick, sizePick } from '../../../../../core/ui/settings/sizePick'
import { barScaleRange } from '../../../../../shared/barSizes'
import { api, send } from '../../../app/bridge'
import type { CardIds } from '../../../components/settings/CardWords'
import styles from './SizeSlider.module.css'

/** In percent. */
const sizeSlider = { min: barScaleRange.min * 100, max: barScaleRange.max * 100, step: 10 }
const settlesAfterMs = 500

interface SizeSliderProps {
  ids: CardIds
  /** The scale in force. */
  chosen: number
  disabled: boolean
}

/** The score bar's size. The bar follows every step of a drag, so the hand sees what it does. */
export function SizeSlider({ ids, chosen, disabled }: SizeSliderProps) {
  const [pick, setPick] = usePick(chosen)
  const shown = sizePick.shownSize(pick, chosen)
  const words = SettingsPageCopy.scoreBarSizeValue(shown)
  const percent = Math.min(Math.max(Math.round(shown * 100), sizeSlider.min), sizeSlider.max)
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

/** The pick that waits for its answers, of which each drawing takes what has come. */
function usePick(chosen: number) {
  const [pick, setPick] = useState<SizePick>()
  const [seen, setSeen] = useState(chosen)
  const isChanged = !sizePick.sameSize(seen, chosen)
  const left = sizePick.afterChosen(pick, chosen, isChanged)
  if (isChanged) setSeen(chosen)
  if (left !== pick) setPick(left)

  useEffect(() => {
    if (!sizePick.settles(left, chosen)) return
    const timer = setTimeout(() => setPick(undefined), settlesAfterMs)
    return () => clearTimeout(timer)
  }, [left, chosen])
  return [left, setPick] as const
}
