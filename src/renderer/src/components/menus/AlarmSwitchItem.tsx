/*
 * Draws the menu item that turns a match's alarm on or off, ticked by the state it is given.
 */
import type { AlarmSwitchState } from '../../../../core/alarm/AlarmMenuModel'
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
  // The click acts on isOn as last passed in: on disarms, off arms with a lead of 0.
  const { isOn, disabled, caption } = state
  return (
    <CheckItem
      isTicked={isOn}
      disabled={disabled}
      caption={caption}
      onClick={() => (isOn ? onDisarm() : onArm(0))}
    >
      {MenuCopy.alarmForMatch}
    </CheckItem>
  )
}
