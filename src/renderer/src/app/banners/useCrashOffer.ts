import { useEffect, useState } from 'react'
import type { PendingCrash } from '../../../../core/app/CrashOffer'
import { api, send } from '../bridge'
import { useWindowVisible } from '../system/useWindowVisible'
import { warn } from '../warn'

/** So that the main process is sure to find its own wait over. */
const sparedMs = 20

/** The crash that the main process offers to report, if any, and what puts it away for good. */
export function useCrashOffer(): { crash: PendingCrash | undefined; settle: () => void } {
  const [crash, setCrash] = useState<PendingCrash>()
  const isAsking = useWindowVisible() && !crash

  useEffect(() => {
    if (!isAsking) return
    let isOver = false
    let timer: ReturnType<typeof setTimeout>
    const ask = async () => {
      const offer = await api.crash.offer()
      if (isOver) return
      if (offer.crash) setCrash(offer.crash)
      else if (offer.waitMs > 0) timer = setTimeout(askAndWarn, offer.waitMs + sparedMs)
    }
    const askAndWarn = () => void ask().catch(warn)
    askAndWarn()
    return () => {
      isOver = true
      clearTimeout(timer)
    }
  }, [isAsking])

  const settle = () => {
    setCrash(undefined)
    send(api.crash.settle())
  }
  return { crash, settle }
}
