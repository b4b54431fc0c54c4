import { InfoBar } from '../../components/InfoBar'
import styles from './ReadNews.module.css'

interface ReadNewsProps {
  /** How old the data is, where that matters. */
  stale: string | undefined | false
  /** Why the last read failed. */
  error: string | undefined
}

/** What a person must know of a page whose last read isn't as it should be. */
export function ReadNews({ stale, error }: ReadNewsProps) {
  if (!stale && !error) return null
  return (
    <div className={styles.news}>
      {stale && <InfoBar severity="warning" message={stale} />}
      {error && (
        <p className={styles.error} role="status">
          {error}
        </p>
      )}
    </div>
  )
}
