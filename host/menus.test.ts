/*
 * Exercises menus, tray icons and notifications without drawing them: `person` acts as the user
 * would, and `records` holds what is there and gives it as text. The tests compare the callbacks,
 * their order and that text.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { Menu, MenuItem } from './Menu'
import { Notification } from './Notification'
import { nativeImage } from './nativeImage'
import { person } from './person'
import { records } from './records'
import { Tray } from './Tray'

beforeEach(() => {
  // Walks a copy, as an entry that leaves the list while it is destroyed would make the loop skip
  // the next one.
  for (const tray of [...records.trays]) tray.destroy()
  for (const notification of [...records.notifications]) notification.close()
})

test('a person reads the tray menu and chooses in it', () => {
  const chosen: string[] = []
  // `more` is spread last, so it can add to the item or override its label and click.
  const choice = (label: string, more: object = {}) => ({ label, click: () => chosen.push(label), ...more })
  const tray = new Tray(nativeImage.createEmpty())
  tray.setToolTip('Tallyfin\nARS 1–0 TOT')
  tray.setContextMenu(
    Menu.buildFromTemplate([
      choice('Brighton && Hove', { enabled: false }),
      { type: 'separator' },
      {
        label: 'Pause alerts',
        id: 'pause',
        submenu: Menu.buildFromTemplate([
          choice('For 1 hour', { type: 'radio', id: 'hour' }),
          choice('Off', { type: 'radio', checked: true }),
        ]) as never,
      },
      choice('Hide scores', { type: 'checkbox', accelerator: 'Ctrl+H' }),
      { role: 'quit' },
    ]) as never,
  )
  expect(tray.menu?.getMenuItemById('hour')?.label).toBe('For 1 hour')
  person.choose('Pause alerts', 'For 1 hour')
  person.choose('Hide scores')
  expect(chosen).toEqual(['For 1 hour', 'Hide scores'])
  // The doubled ampersand in the label stands for a single one, and the item is found by what a
  // person reads. It can't be chosen because it is disabled.
  expect(() => person.choose('Brighton & Hove')).toThrow('no menu item "Brighton & Hove" that can be chosen')
  // Shows the state after both choices: the radio mark has moved from "Off" to "For 1 hour", and
  // the checkbox is ticked. The line break of the tooltip has become " | ".
  expect(records.text()).toBe(`Tray icon: Tallyfin | ARS 1–0 TOT
  Brighton & Hove  (disabled)
  ---
  Pause alerts
    (x) For 1 hour
    ( ) Off
  [x] Hide scores  Ctrl+H
  Quit  CommandOrControl+Q`)
})

test('a choice closes the open menu, runs, and then the opener hears of the close', () => {
  const steps: string[] = []
  const menu = new Menu()
  menu.append(new MenuItem({ label: 'Open', click: () => steps.push('run') }))
  menu.on('menu-will-close', () => steps.push('closes'))
  menu.open(() => steps.push('closed'))
  person.choose('Open')
  expect(steps).toEqual(['closes', 'run', 'closed'])
  expect(records.menus).toEqual([])

  steps.length = 0
  menu.open(() => steps.push('closed'))
  // Opening another menu closes the first, whose opener is told although nothing was chosen. The
  // second is still open then, so the test leaves it at the end.
  new Menu().open()
  expect(steps).toEqual(['closes', 'closed'])
  person.leaveMenu()
})

test('a person clicks a notification, its button, or waves it away', () => {
  const heard = vi.fn()
  const notify = (title: string) => {
    const shown = new Notification({
      title,
      body: 'Arsenal 1–0 Spurs',
      actions: [{ type: 'button', text: 'Open' }],
    })
    for (const name of ['click', 'close'] as const) shown.on(name, () => heard(title, name))
    shown.on('action', (_details: object, index: number) => heard(title, `button ${index}`))
    shown.show()
  }
  // Three are shown at once, and each is ended in another way: by a click, by its button and by
  // dismissal. Each way also gives a close, after the click or action if there is one.
  for (const title of ['Goal', 'Kick-off', 'Full time']) notify(title)
  expect(records.text()).toContain('Notification: Goal\n  Arsenal 1–0 Spurs\n  [Open]')
  person.clickNotification('Goal')
  person.clickNotification('Kick-off', 'Open')
  // No title is given: the other two are gone by now, so "Full time" is the one dismissed.
  person.dismissNotification()
  expect(heard.mock.calls.map((call) => call.join(': '))).toEqual([
    'Goal: click',
    'Goal: close',
    'Kick-off: button 0',
    'Kick-off: close',
    'Full time: close',
  ])
  expect(() => person.clickNotification('Goal')).toThrow('There is no notification with "Goal"')
})
