import { BrowserWindow } from 'electron'
import { discardWindow, loadView, securePreferences } from '../windows/pages'

/** The hidden page that sounds play in: the main process has no way to play them itself. */
export interface SoundWindow {
  readonly loaded: Promise<void>
  /** Evaluates code in the page, as though the person had asked for it. */
  run(code: string): Promise<unknown>
  close(): void
}

export function openSoundWindow(onClosed: () => void): SoundWindow {
  const window = new BrowserWindow({
    show: false,
    width: 1,
    height: 1,
    skipTaskbar: true,
    focusable: false,
    title: 'Tallyfin sounds',
    webPreferences: {
      ...securePreferences(false),
      backgroundThrottling: false,
      autoplayPolicy: 'no-user-gesture-required',
    },
  })
  window.on('closed', onClosed)
  // Loaded again, its page would have forgotten what rings.
  window.webContents.on('render-process-gone', () => discardWindow(window))
  return {
    loaded: loadView(window, 'audio'),
    run: async (code) =>
      window.isDestroyed() ? undefined : window.webContents.executeJavaScript(code, true),
    close() {
      if (!window.isDestroyed()) window.destroy()
    },
  }
}
