import { useEffect, useState } from 'react'
import { SearchQuery } from '../../../../core/nicknames/SearchQuery'
import { SECOND } from '../../../../core/time/iso'
import { useWindowVisible } from '../system/useWindowVisible'

/**
 * Counts on while a search stands there that has failed, and somebody may look at it: each number is another try.
 * `failure` is a new one whenever a try has failed, so that a slow answer isn't given up for the next try.
 */
export function useTries(failure: object | undefined): number {
  const [tries, setTries] = useState(0)
  const isVisible = useWindowVisible()
  useEffect(() => {
    if (!isVisible || !failure) return
    const timer = setTimeout(() => setTries((last) => last + 1), SearchQuery.retryInterval * SECOND)
    return () => clearTimeout(timer)
  }, [isVisible, failure])
  return tries
}
