import { useEffect, useState } from 'react'
import { SECOND } from '../../../../core/time/iso'
import { InfoBar } from '../../components/InfoBar'
import { useSnapshot } from '../snapshot/useSnapshot'
import styles from './ReadNews.module.css'

interface ReadNewsProps {
  /** How old the data is, where that matters. */
  stale: string | undefined | false
  /** Why the last read failed. */
  error: string | undefined
}

/** What a person must know of a page whose last read isn't as it should be. */
export function ReadNews({ stale, error }: ReadNewsProps) {
  const isErrorTold = useToldErrors()
  const news = isErrorTold ? undefined : error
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

/** What the window's banner says already isn't said again, nor while the page reads anew at the end of an outage. */
function useToldErrors(): boolean {
  const isTold = useSnapshot(({ state }) => state.lastError !== undefined)
  const [wasTold, setWasTold] = useState(isTold)
  useEffect(() => {
    if (isTold) return setWasTold(true)
    const timer = setTimeout(() => setWasTold(false), SECOND)
    return () => clearTimeout(timer)
  }, [isTold])
  return isTold || wasTold
}
