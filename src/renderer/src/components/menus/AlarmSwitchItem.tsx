import { useId } from 'react'
import type { AlarmSwitchState } from '../../../../core/alarm/AlarmMenuModel'
import styles from './AlarmSwitchItem.module.css'
import { CheckItem } from './CheckItem'
import { MenuCopy } from './MenuCopy'

export interface AlarmSwitchProps {
  state: AlarmSwitchState
  /** Minutes before the start. */
  onArm: (lead: number) => void
  onDisarm: () => void
}

/** Switched on, the alarm rings at the start. */
export function AlarmSwitchItem({ state, onArm, onDisarm }: AlarmSwitchProps) {
  const { isOn, disabled, caption } = state
  const captionId = useId()
  return (
    <>
      <CheckItem
        isTicked={isOn}
        disabled={disabled}
        aria-describedby={caption && captionId}
        onClick={() => (isOn ? onDisarm() : onArm(0))}
      >
        {MenuCopy.alarmForMatch}
      </CheckItem>
      {caption && (
        <div id={captionId} className={styles.caption}>
          {caption}
        </div>
      )}
    </>
  )
}
