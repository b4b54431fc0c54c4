import { useEffect, useLayoutEffect, useState } from 'react'
import type { ShareCardJob } from '../../../shared/ShareCardJob'
import { loadSceneFaces } from '../scenes/kit/text/sceneFonts'
import { useShareCardJob } from './heldJob'
import { ShareCardView } from './ShareCardView'

/** The page that the main process takes the picture of. It has no road to the program but its job. */
export function ShareCardPage() {
  const job = useShareCardJob()
  const isFitted = useFaces()
  useReadyMark(job, isFitted)
  return job ? <ShareCardView {...job} isFitted={isFitted} /> : null
}

/** Whether the names can be measured: a face is only fetched when it is asked for. */
function useFaces(): boolean {
  const [isLoaded, setLoaded] = useState(false)
  useLayoutEffect(() => {
    loadSceneFaces()
      .then(() => document.fonts.ready)
      .then(() => setLoaded(true))
  }, [])
  return isLoaded
}

/** Tells the main process that the card stands as it will be seen. */
function useReadyMark(job: ShareCardJob | undefined, isFitted: boolean): void {
  useEffect(() => {
    if (!job || !isFitted) return
    let isCalledOff = false
    const settle = async () => {
      await nextFrame()
      await Promise.allSettled(Array.from(document.images, (image) => image.decode()))
      // A picture that failed has given way to its glyph by then.
      await nextFrame()
      await nextFrame()
      if (!isCalledOff) document.documentElement.dataset.shareReady = 'true'
    }
    void settle()
    return () => {
      isCalledOff = true
    }
  }, [job, isFitted])
}

function nextFrame(): Promise<unknown> {
  return new Promise((resolve) => requestAnimationFrame(resolve))
}
