/*
 * Asks the main process for the displays on mount and every five seconds after that, until
 * unmount. A failed ask goes to warn and leaves the last list standing.
 */
import { useEffect, useState } from 'react'
import { sameValue } from '../../../../../core/base/values'
import { SECOND } from '../../../../../core/time/iso'
import type { DisplayRow } from '../../../../../shared/RemoteApi'
import { api } from '../../../app/bridge'
import { warn } from '../../../app/warn'

/** The connected displays; none until the main process has told. */
export function useDisplays(): readonly DisplayRow[] {
  const [displays, setDisplays] = useState<readonly DisplayRow[]>([])
  useEffect(() => {
    // An equal answer keeps the known array, so a poll without news causes no new list for
    // readers.
    const take = (found: readonly DisplayRow[]) =>
      setDisplays((known) => (sameValue(known, found) ? known : found))
    const ask = () => void api.settings.displays().then(take, warn)
    ask()
    const timer = setInterval(ask, 5 * SECOND)
    return () => clearInterval(timer)
  }, [])
  return displays
}
