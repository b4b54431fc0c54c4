import { app } from 'electron'
import type { ApiContext } from '../api/ApiContext'
import { displaySwitchRelaunch, writeDisplayChoice } from '../linux/display'

/** The person's choice of a display server, which takes another start. */
export function displaySwitch(
  dataFolder: string,
  appImage: () => string | undefined,
): NonNullable<ApiContext['display']> {
  return {
    save: (choice) => writeDisplayChoice(dataFolder, choice),
    relaunch() {
      app.relaunch(displaySwitchRelaunch(process.argv, process.execPath, appImage()))
      app.quit()
    },
  }
}
