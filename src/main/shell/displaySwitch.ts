import { app } from 'electron'
import type { ApiContext } from '../api/ApiContext'
import { displaySwitchRelaunch, startBeside, writeDisplayChoice } from '../linux/display'
import { startAgainCode } from '../linux/sourceStart'

/** The person's choice of a display server, which takes another start. */
export function displaySwitch(
  dataFolder: string,
  appImage: () => string | undefined,
  log: (line: string) => void,
): NonNullable<ApiContext['display']> {
  return {
    save: (choice) => writeDisplayChoice(dataFolder, choice),
    relaunch() {
      if (app.isPackaged) app.once('quit', startNext)
      // Whoever started it has a service beside it, which would end with that start.
      else app.once('will-quit', () => app.exit(startAgainCode))
      app.quit()
    },
  }

  /** The runtime's own way begins after the end of this process, when an AppImage's files have gone with it. */
  function startNext() {
    app.releaseSingleInstanceLock()
    // Not before now: an update that was waiting has just given the AppImage another name.
    startBeside(displaySwitchRelaunch(process.argv, process.execPath, appImage()), log)
  }
}
