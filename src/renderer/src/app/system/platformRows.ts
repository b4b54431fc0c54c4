import type { SystemInfo } from '../../../../shared/SystemInfo'

/** Which of the settings that depend on the platform a page shows. */
export function platformRows({ platform, linuxDisplay }: SystemInfo) {
  const windows = platform !== 'linux'
  return {
    /** Opens the system's taskbar settings. */
    trayIconCard: windows,
    /** Opens the system's notification settings. */
    notificationSettingsCard: windows,
    /** Opens the system's startup apps while start at sign-in awaits approval. */
    startupAppsButton: windows,
    /** The welcome's button to the system's notification settings. */
    notificationSettingsButton: windows,
    /** Keeps the score bar over full-screen programs. */
    keepOnTopRow: windows,
    /** A native Wayland application can't be seen to be full screen. */
    missesFullScreenApps: !windows && linuxDisplay?.waylandSession === true,
    waylandSwitch: !windows && linuxDisplay?.waylandSession === true,
    /** A native Wayland window can't be placed, so the score bar can't show. */
    scoreBarNeedsXWayland: !windows && linuxDisplay?.nativeWayland === true,
  }
}
