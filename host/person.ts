import type { BaseWindow, Menu, MenuItem, Notification, Tray } from 'electron'
import { records } from './records'
import { clickToast, startForClick, textOfClick } from './toasts'

/**
 * What a person does to things that this machine doesn't show, by the words they would read:
 *
 *   person.choose('Pause alerts', 'Until tomorrow')   // in the open menu, else in the tray's
 *   person.clickNotification('Goal', 'Open match')    // or the notification itself
 *   person.press('Control+Alt+Shift+T')
 *
 * What isn't there throws, with `records.text()`, which says what is.
 */
export const person = {
  /** Chooses an item through the menus that lead to it. */
  choose(...labels: string[]): void {
    const tray = records.trays.at(-1) as unknown as { menu: Menu | null } | undefined
    let menu = records.menus.at(-1) ?? tray?.menu ?? undefined
    let item: MenuItem | undefined
    for (const label of labels) {
      item = menu?.items.find((one) => one.visible && one.label.replaceAll('&&', '&') === label)
      if (!item?.enabled) throw missing(`menu item "${label}" that can be chosen`)
      menu = item.submenu
    }
    if (!item || item.submenu) throw missing('single item by these words')
    ;(item as unknown as { choose(): void }).choose()
  },

  /** Clicks beside the open menu. */
  leaveMenu(): void {
    records.menus.at(-1)?.closePopup()
  },

  clickTray(button: 'click' | 'double-click' | 'right-click' = 'click'): void {
    const tray: Tray | undefined = records.trays.at(-1)
    if (!tray) throw missing('tray icon')
    const bounds = tray.getBounds()
    tray.emit(button, {}, bounds, { x: bounds.x, y: bounds.y })
  },

  /** Clicks the latest notification whose title or text holds these words, or one of its buttons. */
  clickNotification(words = '', button?: string): void {
    const notification = notificationWith(words)
    const { toastXml, actions } = notification
    const text = toastXml ? textOfClick(toastXml, button) : undefined
    const actionIndex = actions.findIndex(({ text }) => text === button)
    if (text !== undefined) clickToast(notification, text)
    else if (button === undefined) notification.emit('click', {})
    else if (actionIndex < 0) throw missing(`button "${button}"`)
    else notification.emit('action', { actionIndex, selectionIndex: -1 }, actionIndex, -1)
    notification.close()
  },

  /** Clicks a notification of an earlier run on Windows, which starts the program to hand it this text. */
  clickOldNotification(text: string): void {
    startForClick(text)
  },

  dismissNotification(words = ''): void {
    notificationWith(words).close()
  },

  /** Signs out of Windows, which ends the process as soon as its windows have heard of it, and asks it nothing. */
  endSession(windows: BaseWindow[]): void {
    for (const window of windows) window.emit('session-end', { reasons: ['logoff'] })
    process.exit()
  },

  /** Presses a global shortcut, named as the app has registered it. */
  press(accelerator: string): void {
    const shortcut = records.shortcuts.find((one) => one.accelerator === accelerator)
    if (!shortcut) throw missing(`shortcut ${accelerator}`)
    shortcut.run()
  },
}

function notificationWith(words: string): Notification {
  const found = records.notifications.findLast(
    ({ title, body, toastXml }) => title.includes(words) || body.includes(words) || toastXml.includes(words),
  )
  if (!found) throw missing(`notification with "${words}"`)
  return found
}

function missing(what: string): Error {
  return new Error(`There is no ${what}. There is:\n${records.text() || 'nothing'}`)
}
