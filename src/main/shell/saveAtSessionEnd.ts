import { app, type BaseWindow } from 'electron'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { WindowStateStore } from '../windows/WindowStateStore'

interface Parts {
  readonly environment: Pick<AppEnvironment, 'saveAgain'>
  readonly windowState: Pick<WindowStateStore, 'flush'>
}

/**
 * When the person signs out, Windows ends the process once its windows have heard of it, without asking it to quit.
 * Gives back what every new window is handed to that the runtime doesn't tell of: those without a page of their own.
 */
export function saveAtSessionEnd({ environment, windowState }: Parts): (window: BaseWindow) => void {
  const listenTo = (window: BaseWindow) => {
    window.on('session-end', () => {
      environment.saveAgain()
      windowState.flush()
    })
  }
  app.on('browser-window-created', (_event, window) => listenTo(window))
  return listenTo
}
