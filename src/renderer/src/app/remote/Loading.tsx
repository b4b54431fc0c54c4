import { Spinner } from '@fluentui/react-components'
import styles from './Loading.module.css'

/** Stands in the middle of the room of what is on its way. */
export function Loading({ label }: { label: string }) {
  return (
    <div className={styles.room} role="status">
      <Spinner label={label} labelPosition="below" />
    </div>
  )
}
