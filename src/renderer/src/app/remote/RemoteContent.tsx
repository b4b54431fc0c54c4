import { Warning48Regular } from '@fluentui/react-icons/svg/warning'
import type { ReactNode } from 'react'
import { StaleText } from '../../../../core/health/StaleText'
import { BrowseCopy } from '../../../../core/ui/browse/BrowseCopy'
import type { RemoteState } from '../../../../core/ui/remote/RemotePage'
import { EmptyState } from '../../components/EmptyState'
import { useNow } from '../system/useNow'
import { Loading } from './Loading'
import { ReadNews } from './ReadNews'

interface RemoteContentProps<T> {
  remote: RemoteState<T>
  /** Draws the page once there is something to draw it from. */
  children: (value: T) => ReactNode
}

/** A page in every state of its read: on its way, failed, old, or as it should be. */
export function RemoteContent<T>({ remote, children }: RemoteContentProps<T>) {
  const { value, error, isLoading, isStale, updatedAt } = remote
  const now = useNow(30)
  if (value === undefined) {
    if (error === undefined) return <Loading label={BrowseCopy.loading} />
    return <EmptyState icon={<Warning48Regular />} title={BrowseCopy.loadFailed} description={error} />
  }
  const staleText = isStale && StaleText.make(updatedAt, true, false, now)
  return (
    <div aria-busy={isLoading}>
      <ReadNews stale={staleText} error={error} />
      {children(value)}
    </div>
  )
}
