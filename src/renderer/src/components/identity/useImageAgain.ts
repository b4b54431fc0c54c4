import { useEffect, useRef } from 'react'
import { Emitter } from '../../../../core/base/Emitter'
import { MINUTE } from '../../../../core/time/iso'

/** The service answers again after an outage. */
export const serviceBack = new Emitter()

/**
 * Asks again for an image that failed, unseen: once after a minute, and whenever the service is back. So one that the
 * service lacks is hardly ever asked for.
 */
export function useImageAgain(src: string | undefined, onLoaded: () => void): void {
  const loaded = useRef(onLoaded)
  useEffect(() => {
    loaded.current = onLoaded
  })
  useEffect(() => {
    if (src === undefined) return
    const ask = () => {
      const image = new Image()
      image.onload = () => loaded.current()
      image.src = src
    }
    const timer = setTimeout(ask, MINUTE)
    const stop = serviceBack.on(ask)
    return () => {
      clearTimeout(timer)
      stop()
    }
  }, [src])
}
