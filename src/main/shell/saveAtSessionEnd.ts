import { app } from 'electron'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { WindowStateStore } from '../windows/WindowStateStore'

interface Parts {
  readonly environment: Pick<AppEnvironment, 'saveAgain'>
  readonly windowState: Pick<WindowStateStore, 'flush'>
}

/** When the person signs out, Windows ends the process once its windows have heard of it, without asking it to quit. */
export function saveAtSessionEnd({ environment, windowState }: Parts): void {
  const save = () => {
    environment.saveAgain()
    windowState.flush()
  }
  app.on('browser-window-created', (_event, window) => window.on('session-end', save))
}
