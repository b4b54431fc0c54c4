import { useEffect, useState } from 'react'
import { SECOND } from '../../../../core/time/iso'

/** The clock, read again just after every whole multiple of the period, so that all views tick together. */
export function useNow(seconds: number): number {
  const period = Math.max(seconds, 1) * SECOND
  const [reading, setReading] = useState(() => ({ period, now: Date.now() }))
  if (reading.period !== period) setReading({ period, now: Date.now() })

  useEffect(() => {
    let timer = setTimeout(tick, untilNext(Date.now()))
    return () => clearTimeout(timer)

    function tick() {
      const now = Date.now()
      setReading({ period, now })
      timer = setTimeout(tick, untilNext(now))
    }
    function untilNext(now: number): number {
      return period - (now % period) + 5
    }
  }, [period])

  return reading.now
}
