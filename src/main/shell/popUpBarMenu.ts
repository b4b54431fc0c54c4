/*
 * Offers the menu to the tray first, and opens it over the bar's window when the tray doesn't take
 * it.
 */
import { type BrowserWindow, Menu, screen } from 'electron'
import type { TallyfinTray } from '../tray/TallyfinTray'
import { menuTemplate, type TrayMenuItem } from '../tray/TrayMenuItem'

/** Shows the score bar's menu at the pointer. `closed` hears of its end once. */
export function popUpBarMenu(
  { tray, window }: { tray: Pick<TallyfinTray, 'popUpAt'>; window: BrowserWindow | undefined },
  items: readonly TrayMenuItem[],
  closed: () => void,
): void {
  const pointer = screen.getCursorScreenPoint()
  // Once the tray has taken the menu, `closed` is the tray's to call.
  if (tray.popUpAt(items, pointer, closed)) return
  if (!window) {
    closed()
    return
  }
  // `popup` counts from the window's corner: a pointer at 500, 300 over a window at 450, 280 gives
  // 50, 20.
  const { x, y } = window.getBounds()
  try {
    const place = { window, x: pointer.x - x, y: pointer.y - y }
    Menu.buildFromTemplate(menuTemplate(items)).popup({ ...place, callback: closed })
  } catch (error) {
    // A menu that failed to open sends no callback, so the caller hears of the end here before it
    // gets the error.
    closed()
    throw error
  }
}
