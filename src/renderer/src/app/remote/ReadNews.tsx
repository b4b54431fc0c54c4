import { InfoBar } from '../../components/InfoBar'
import { useSnapshot } from '../snapshot/useSnapshot'
import styles from './ReadNews.module.css'
import { useStillTold } from './useStillTold'

interface ReadNewsProps {
  /** How old the data is, where that matters. */
  stale: string | undefined | false
  /** Why the last read failed. */
  error: string | undefined
}

/** What a person must know of a page whose last read isn't as it should be. */
export function ReadNews({ stale, error }: ReadNewsProps) {
  const isInBanner = useSnapshot(({ state }) => error !== undefined && state.lastError === error)
  const news = useStillTold(isInBanner) ? undefined : error
  if (!stale && !news) return null
  return (
    <div className={styles.news}>
      {stale && <InfoBar severity="warning" message={stale} isAging />}
      {news && (
        <p className={styles.error} aria-live="polite">
          {news}
        </p>
      )}
    </div>
  )
}
