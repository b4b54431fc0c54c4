import type { BrowserWindow } from 'electron'

/** So long after it was made, the first window holds nothing up any more. */
const patienceMs = 3000

/**
 * Starts the core once the window that opens with the program shows: the first tick would hold up the thread that
 * loads its page. Without such a window, and when it goes before, the core starts at once.
 */
export function afterFirstWindow(window: BrowserWindow | undefined, startCore: () => void): void {
  let isStarted = false
  const start = () => {
    if (isStarted) return
    isStarted = true
    clearTimeout(late)
    startCore()
  }
  const late = setTimeout(start, patienceMs)
  if (!window) start()
  window?.once('show', start).once('closed', start)
}
