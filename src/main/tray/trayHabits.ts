/** What trays do differently from platform to platform. */

/** Opening the menu on Linux has hidden the flyout already, so its item there toggles it. */
export function quickViewToggles(platform: string): boolean {
  return platform === 'linux'
}

/**
 * Whether the score bar's menu is popped up through the tray, where it closes on a click elsewhere although the bar
 * never takes the focus. The tray of Linux pops up nothing.
 */
export function barMenuThroughTray(platform: string): boolean {
  return platform !== 'linux'
}

/**
 * The icons, relative to the icons folder. Linux has a pair of its own, used when it is whole. Windows scales the
 * smallest picture of anything but an icon file.
 */
export function trayIconFiles(
  platform: string,
  exists: (file: string) => boolean,
): { idle: string; live: string } {
  if (platform === 'win32') return { idle: 'tray-idle.ico', live: 'tray-live.ico' }
  const pair = (folder: string) => ({ idle: `${folder}tray-idle.png`, live: `${folder}tray-live.png` })
  const linux = pair('linux/')
  return platform === 'linux' && exists(linux.idle) && exists(linux.live) ? linux : pair('')
}
