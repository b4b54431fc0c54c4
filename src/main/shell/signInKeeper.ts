/*
 * Chooses who starts the program at sign-in, by handing `loginItemsFor` the running flavour and
 * one factory for each way. Nothing is constructed here until one of the factories is called.
 */
import { homedir } from 'node:os'
import { app } from 'electron'
import type { LoginItemService } from '../../core/desktop/LoginItemService'
import { SystemSettingsURLs } from '../../shared/SystemSettingsURLs'
import { runningFlavour } from '../launch/flavour'
import { xdgFolder } from '../paths'
import { Autostart } from '../system/signIn/Autostart'
import { LinuxAutostart } from '../system/signIn/LinuxAutostart'
import { loginItemsFor } from '../system/signIn/loginItemsFor'
import { StoreLoginItems } from '../system/signIn/StoreLoginItems'

/** Who keeps this installation's start at sign-in. `appImage` says where one lies now. */
export function signInKeeper(
  openLink: (link: string) => void,
  appImage: () => string | undefined,
): LoginItemService {
  // Serves twice: as a way of its own, and in place of the Linux autostart file in an unpackaged
  // run.
  const runKey = () => new Autostart(app, process.platform, () => openLink(SystemSettingsURLs.startupApps))
  return loginItemsFor(runningFlavour, {
    runKey,
    manifestTask: () => new StoreLoginItems(openLink),
    // The path is a function, so a moved AppImage is found at the next call; without one, the
    // running executable is used.
    linuxAutostart: () =>
      app.isPackaged
        ? new LinuxAutostart(
            xdgFolder('XDG_CONFIG_HOME', process.env, homedir()),
            () => appImage() ?? process.execPath,
          )
        : runKey(),
  })
}
