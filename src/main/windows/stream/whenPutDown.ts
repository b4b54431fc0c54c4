import type { BaseWindow } from 'electron'

/** Milliseconds without a step after which the person has let go. */
export const quietTime = 200

/**
 * Runs each time the person has finished moving or resizing the window. Linux tells of every step and never of the
 * last, so quiet has to do. Gives back the function that doesn't wait for it, for a window that is about to go.
 */
export function whenPutDown(window: BaseWindow, platform: NodeJS.Platform, run: () => void): () => void {
  if (platform !== 'linux') {
    window.on('moved', run)
    window.on('resized', run)
    return () => {}
  }
  let waiting: NodeJS.Timeout | undefined
  const putDown = () => {
    if (!waiting) return
    clearTimeout(waiting)
    waiting = undefined
    run()
  }
  const step = () => {
    clearTimeout(waiting)
    waiting = setTimeout(putDown, quietTime)
  }
  window.on('move', step)
  window.on('resize', step)
  window.on('close', putDown)
  window.on('closed', () => clearTimeout(waiting))
  return putDown
}
