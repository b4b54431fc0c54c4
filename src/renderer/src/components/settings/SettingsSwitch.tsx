/*
 * Draws a switch beside the visible word for its state. It keeps no state of its own: a click only
 * hands the wanted value to `onChange`, and both the switch and the word change once the caller
 * passes a new `checked`.
 */
import { Switch } from '@fluentui/react-components'
import type { CardIds } from './CardWords'
import styles from './SettingsSwitch.module.css'

interface SettingsSwitchProps extends CardIds {
  checked: boolean
  onChange: (checked: boolean) => void
  disabled?: boolean | undefined
}

/** A switch with its state in words, as the system's own settings write it. */
export function SettingsSwitch(props: SettingsSwitchProps) {
  const { titleId, descriptionId, checked, onChange, disabled } = props
  return (
    <span className={styles.switch} data-disabled={disabled || undefined}>
      <span className={styles.state} aria-hidden="true">
        {checked ? 'On' : 'Off'}
      </span>
      <Switch
        className={styles.control}
        aria-labelledby={titleId}
        aria-describedby={descriptionId}
        checked={checked}
        disabled={disabled}
        onChange={(_, data) => onChange(data.checked)}
      />
    </span>
  )
}
