import { app } from 'electron'
import { shouldReloadAfterCrash } from '../core/app/shouldReloadAfterCrash'

/** Loads the page of a lost process again. */
export function watchProcesses(isExiting: () => boolean, log: (message: string) => void): void {
  app.on('web-contents-created', (_event, page) => {
    let lastReload: number | undefined
    page.on('render-process-gone', (_event, { reason, exitCode }) => {
      log(`A page process is gone: reason ${reason}, exit code ${exitCode}`)
      const now = Date.now()
      if (!shouldReloadAfterCrash(reason, now, lastReload, isExiting()) || page.isDestroyed()) return
      lastReload = now
      log('Reloading the page whose process is gone')
      page.reload()
    })
  })

  app.on('child-process-gone', (_event, { type, reason, exitCode }) => {
    log(`A ${type} process is gone: reason ${reason}, exit code ${exitCode}`)
  })
}
