import { ToggleButton, type ToggleButtonProps } from '@fluentui/react-components'
import styles from './GlyphToggle.module.css'

/** A toggle that is a glyph alone: filled and in the accent colour while it is on. */
export function GlyphToggle(props: ToggleButtonProps) {
  return <ToggleButton {...props} className={styles.toggle} appearance="subtle" />
}
