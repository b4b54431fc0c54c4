import { useEffect, useState } from 'react'
import { SECOND } from '../../../../core/time/iso'

/**
 * What the window's banner says already isn't said again, nor while the page reads anew at the end of an outage: this is
 * true for a moment longer.
 */
export function useStillTold(isTold: boolean): boolean {
  const [wasTold, setWasTold] = useState(isTold)
  useEffect(() => {
    if (isTold) return setWasTold(true)
    const timer = setTimeout(() => setWasTold(false), SECOND)
    return () => clearTimeout(timer)
  }, [isTold])
  return isTold || wasTold
}
