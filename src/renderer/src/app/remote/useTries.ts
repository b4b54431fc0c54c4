import { useEffect, useState } from 'react'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import { SECOND } from '../../../../core/time/iso'
import { useWindowVisible } from '../system/useWindowVisible'

/** Counts on while a search stands there that has failed, and somebody may look at it: each number is another try. */
export function useTries(hasFailed: boolean): number {
  const [tries, setTries] = useState(0)
  const isWaiting = useWindowVisible() && hasFailed
  useEffect(() => {
    if (!isWaiting) return
    const timer = setInterval(() => setTries((last) => last + 1), SearchQuery.retryInterval * SECOND)
    return () => clearInterval(timer)
  }, [isWaiting])
  return tries
}
