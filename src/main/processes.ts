import { app } from 'electron'
import { shouldReloadAfterCrash } from '../core/app/shouldReloadAfterCrash'
import { discardWindow, windowOf } from './windows/pages'

/**
 * Loads the page of a lost process again. Where that isn't done its window goes, so that the next opening
 * makes a new one; whoever needs it open all the same hears `closed` and makes it anew. A page that is no window's
 * own is its owner's concern altogether.
 */
export function watchProcesses(isExiting: () => boolean, log: (message: string) => void): void {
  app.on('web-contents-created', (_event, page) => {
    let lastReload: number | undefined
    page.on('render-process-gone', (_event, { reason, exitCode }) => {
      log(`A page process is gone: reason ${reason}, exit code ${exitCode}`)
      const window = page.isDestroyed() ? undefined : windowOf(page)
      if (isExiting() || !window) return
      const now = Date.now()
      if (!shouldReloadAfterCrash(reason, now, lastReload, false)) {
        discardWindow(window)
        return
      }
      lastReload = now
      log('Reloading the page whose process is gone')
      page.reload()
    })
  })

  app.on('child-process-gone', (_event, { type, reason, exitCode }) => {
    log(`A ${type} process is gone: reason ${reason}, exit code ${exitCode}`)
  })
}
