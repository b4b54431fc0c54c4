import { useEffect } from 'react'

/** One fade of a live light, there and back. */
const cycleMs = 4000

/**
 * How long a light stands still between two steps, too small to be seen. Left to itself, the page engine looks after
 * its fade at every picture of the screen, which costs a computer without a graphics card twice as much.
 */
const stepMs = 200

/** Puts the page's fades where the wall clock has them, so that the lights of all windows blink as one. */
function syncLivePhase(): void {
  const root = document.documentElement
  if (!root.getAnimations || typeof CSSAnimation === 'undefined') return
  const place = Date.now() % cycleMs
  const phase = place - (place % stepMs)
  for (const animation of root.getAnimations({ subtree: true })) {
    const isFade = animation instanceof CSSAnimation && animation.animationName === 'ty-led-fade'
    if (isFade && animation.currentTime !== phase) animation.currentTime = phase
  }
}

let isAsked = false

/** For what has just been drawn, before it is seen. Looking for fades is dear: once serves a whole page of plates. */
export function syncNewLights(): void {
  if (isAsked) return
  isAsked = true
  queueMicrotask(() => {
    isAsked = false
    syncLivePhase()
  })
}

let lights = 0
let timer: ReturnType<typeof setTimeout> | undefined

function goOn(): void {
  if (!document.hidden) syncLivePhase()
  timer = setTimeout(goOn, stepMs - (Date.now() % stepMs))
}

/** The page's lights fade for as long as any of them is lit. */
export function useLiveFade(isLit: boolean): void {
  useEffect(() => {
    if (!isLit) return
    lights += 1
    if (lights === 1) goOn()
    return () => {
      lights -= 1
      if (lights === 0) clearTimeout(timer)
    }
  }, [isLit])
}
