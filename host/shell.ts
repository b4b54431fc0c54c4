/*
 * Hands addresses and paths to the desktop through `xdg-open`, waiting ten seconds at most. A
 * failure rejects for an address, but comes back as text for a path.
 */
import { execFile } from 'node:child_process'

function openWithDesktop(target: string): Promise<void> {
  return new Promise((resolve, reject) => {
    execFile('xdg-open', [target], { timeout: 10_000 }, (error) => (error ? reject(error) : resolve()))
  })
}

export const shell = {
  openExternal: (url: string): Promise<void> => openWithDesktop(url),

  async openPath(path: string): Promise<string> {
    return openWithDesktop(path).then(
      () => '',
      (error: Error) => error.message,
    )
  },

  showItemInFolder(_path: string): void {},

  beep(): void {},
}
