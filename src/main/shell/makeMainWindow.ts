/*
 * Builds the main window from its stored state, the system's looks and the program's callbacks,
 * and carries news of it to the core. Creating a window ties its events to the environment, a
 * change of visibility passes on whether the program is being looked at, and a close to the tray
 * may lead to a notice.
 */
import type { BrowserWindow } from 'electron'
import type { AppEnvironment } from '../environment/AppEnvironment'
import type { SystemInfoSource } from '../system/SystemInfoSource'
import type { Taskbar } from '../system/Taskbar'
import { AppWindow } from '../windows/AppWindow'
import { readContrastColours } from '../windows/captionColours'
import { stillRunningNotice } from '../windows/stillRunningNotice'
import type { WindowStateStore } from '../windows/WindowStateStore'

interface Parts {
  readonly windowState: WindowStateStore
  readonly system: Pick<SystemInfoSource, 'info'>
  readonly taskbar: Pick<Taskbar, 'setTitle'>
  readonly icon: string
  readonly isExiting: () => boolean
  /** Whether the person looks at the program: at this window or at the flyout. */
  readonly isWindowOpen: () => boolean
  /**
   * A function, since nothing here asks for the environment before one of the window's callbacks
   * runs.
   */
  readonly environment: () => AppEnvironment
  readonly refreshTray: () => void
}

/** The main window. The core hears when it shows, and the person once that closing it doesn't end the program. */
export function makeMainWindow(parts: Parts): AppWindow {
  const { windowState, system, taskbar, icon, isExiting, isWindowOpen, environment, refreshTray } = parts
  return new AppWindow({
    state: windowState,
    // Reads the info anew at each call, so later changes of the system are seen.
    system: () => system.info,
    contrast: readContrastColours,
    isExiting,
    icon,
    onCreated(window) {
      window.once('ready-to-show', () => {
        taskbar.setTitle(window, 'Tallyfin')
        refreshTray()
      })
      // The environment is taken once here, and this window's listeners keep it.
      tellOfShowing(window, environment(), isWindowOpen)
    },
    onVisibilityChange: () => environment().setWindowOpen(isWindowOpen()),
    onClosedToTray() {
      if (windowState.trayNoticeShown) return
      // Marked before it is delivered: should the delivery throw, the next close doesn't try
      // again.
      windowState.markTrayNoticeShown()
      environment().deliver(stillRunningNotice(process.platform))
    },
  })
}

function tellOfShowing(window: BrowserWindow, environment: AppEnvironment, isWindowOpen: () => boolean) {
  const isShown = (isShown: boolean) => () => environment.setAppWindowShown(isShown)
  // Listeners run in the order they were added, so the core hears that a window is open before it
  // hears that this one shows.
  window.on('show', () => environment.setWindowOpen(isWindowOpen(), 'app'))
  window.on('show', isShown(true))
  window.on('restore', isShown(true))
  window.on('hide', isShown(false))
  window.on('minimize', isShown(false))
  window.once('closed', isShown(false))
}
