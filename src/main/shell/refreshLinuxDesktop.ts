/*
 * Runs in up to three steps: it rewrites the autostart file, stops there in an unpackaged run, and
 * then either removes a dead menu entry or writes the AppImage's desktop files. The steps don't
 * depend on each other's success, because each failure ends in the log and not with the caller.
 */
import { homedir } from 'node:os'
import { app } from 'electron'
import type { LoginItemService } from '../../core/desktop/LoginItemService'
import { flavourRules, runningFlavour } from '../launch/flavour'
import { registerLinkScheme } from '../launch/singleInstance'
import { integrateAppImage, removeDeadEntry, runCommand } from '../linux/appImage'
import { type AppPaths, xdgFolder } from '../paths'
import { LinuxAutostart } from '../system/signIn/LinuxAutostart'

interface Parts {
  readonly loginItems: LoginItemService
  /** Where the running AppImage lies now. */
  readonly appImage: string | undefined
  readonly paths: AppPaths
  readonly log: (line: string) => void
}

/** Writes anew what Linux desktops read of the program and where it lies. */
export function refreshLinuxDesktop({ loginItems, appImage, paths, log }: Parts): void {
  // Other kinds of login item service are left as they are; `refresh` is called on this one alone.
  if (loginItems instanceof LinuxAutostart) {
    try {
      loginItems.refresh()
    } catch (error) {
      log(`Rewriting the autostart file failed: ${error}`)
    }
  }
  if (!app.isPackaged) return
  const dataHome = xdgFolder('XDG_DATA_HOME', process.env, homedir())
  // An empty path counts as no AppImage too.
  if (!appImage || !flavourRules(runningFlavour).writesDesktopEntry) {
    try {
      removeDeadEntry(dataHome, log)
    } catch (error) {
      log(`Removing a dead menu entry failed: ${error}`)
    }
    return
  }
  // Nobody waits for this promise, so the function returns before the files are written. The
  // second handler of `then` keeps a rejection from going unhandled.
  integrateAppImage({
    appImage,
    dataHome,
    icon: paths.resource('icons', 'linux', '512x512.png'),
    run: runCommand,
    registerScheme: () => registerLinkScheme(log),
    log,
  }).then(
    ({ written, registered }) =>
      log(
        `AppImage desktop files: wrote ${written.length}, tallyfin:// ${registered ? 'registered' : 'not registered'}`,
      ),
    (error) => log(`Writing the AppImage's desktop files failed: ${error}`),
  )
}
