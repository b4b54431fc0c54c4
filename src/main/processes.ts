import { app, BrowserWindow } from 'electron'
import { shouldReloadAfterCrash } from '../core/app/shouldReloadAfterCrash'
import { discardWindow } from './windows/pages'

/**
 * Loads the page of a lost process again. Where that isn't done its window goes, so that the next opening
 * makes a new one; whoever keeps a window open at all times hears `closed` and makes it anew.
 */
export function watchProcesses(isExiting: () => boolean, log: (message: string) => void): void {
  app.on('web-contents-created', (_event, page) => {
    let lastReload: number | undefined
    page.on('render-process-gone', (_event, { reason, exitCode }) => {
      log(`A page process is gone: reason ${reason}, exit code ${exitCode}`)
      if (isExiting() || page.isDestroyed()) return
      const now = Date.now()
      if (!shouldReloadAfterCrash(reason, now, lastReload, false)) {
        discardWindow(BrowserWindow.fromWebContents(page) ?? undefined)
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
