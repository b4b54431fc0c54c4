/** One fade of a live light, there and back. */
export const ledCycleMs = 4000

/**
 * Puts the fades of all live lights under an element on the phase of the wall clock, so that two windows that
 * draw the same light at the same place blink as one.
 */
export function syncLivePhase(root: Element): void {
  if (!root.getAnimations || typeof CSSAnimation === 'undefined') return
  const start = phaseStartMs(performance.timeOrigin, ledCycleMs)
  for (const animation of root.getAnimations({ subtree: true })) {
    const isFade = animation instanceof CSSAnimation && animation.animationName === 'ty-led-fade'
    if (isFade && animation.startTime !== start) animation.startTime = start
  }
}

/** When a cycle began, on the timeline of a page whose own time began at the origin. */
export function phaseStartMs(timeOriginMs: number, cycleMs: number): number {
  const place = ((timeOriginMs % cycleMs) + cycleMs) % cycleMs
  return place === 0 ? 0 : -place
}
