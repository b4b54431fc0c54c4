import { app } from 'electron'
import type { ApiContext } from '../api/ApiContext'
import { displaySwitchRelaunch, startBeside, writeDisplayChoice } from '../linux/display'

/** The person's choice of a display server, which takes another start. */
export function displaySwitch(
  dataFolder: string,
  appImage: () => string | undefined,
  log: (line: string) => void,
): NonNullable<ApiContext['display']> {
  return {
    save: (choice) => writeDisplayChoice(dataFolder, choice),
    relaunch() {
      const next = displaySwitchRelaunch(process.argv, process.execPath, appImage())
      // The runtime's own way begins after the end of this process, when an AppImage's files have gone with it.
      app.once('quit', () => {
        app.releaseSingleInstanceLock()
        startBeside(next, log)
      })
      app.quit()
    },
  }
}
