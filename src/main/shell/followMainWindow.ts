/*
 * Passes one window's events on to the core for as long as that window lives, so each new window
 * needs its own call.
 */
import type { BrowserWindow } from 'electron'
import type { AppEnvironment } from '../environment/AppEnvironment'

interface Parts {
  readonly environment: Pick<AppEnvironment, 'setAppWindowShown' | 'setWindowOpen'>
  readonly isWindowOpen: () => boolean
}

/** Tells the core when a new main window shows and when it doesn't. */
export function followMainWindow(window: BrowserWindow, { environment, isWindowOpen }: Parts): void {
  const isShown = (isShown: boolean) => () => environment.setAppWindowShown(isShown)
  window.on('show', () => environment.setWindowOpen(isWindowOpen(), 'app'))
  window.on('show', isShown(true))
  window.on('restore', isShown(true))
  window.on('hide', isShown(false))
  window.on('minimize', isShown(false))
  // `destroy()` promises no `hide` event, but `closed` does come, so a window destroyed while it
  // shows isn't counted as shown for ever.
  window.once('closed', isShown(false))
}
