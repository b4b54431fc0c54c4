import type { Menu, MenuItem, Notification, Tray } from 'electron'

/** What this machine has no place for is kept here, so that a person or a test learns of it; `person` acts on it. */
export const records = {
  /** Every notification shown and not closed since. */
  notifications: [] as Notification[],
  /** The icon in the system tray, while there is one. */
  trays: [] as Tray[],
  /** The menu that is open now. */
  menus: [] as Menu[],
  /** The global shortcuts that the app holds. */
  shortcuts: [] as { accelerator: string; run: () => void }[],
  /** The latest calls of everything else that shows nothing here, the oldest first. */
  calls: [] as { name: string; values: unknown[] }[],

  /** The tray, the open menu, the notifications and the shortcuts, a line for each thing that can be read or chosen. */
  text(): string {
    return [
      ...records.trays.flatMap((tray) => trayLines(tray as never)),
      ...records.menus.flatMap((menu) => ['Open menu', ...menuLines(menu, 1)]),
      ...records.notifications.flatMap(notificationLines),
      ...records.shortcuts.map(({ accelerator }) => `Shortcut: ${accelerator}`),
    ].join('\n')
  },
}

const keptCalls = 200
const followers = new Set<(text: string) => void>()
let isTelling = false

export function record(name: string, ...values: unknown[]): void {
  records.calls.push({ name, values })
  if (records.calls.length > keptCalls) records.calls.shift()
}

/** Calls back with the text once it may have changed. */
export function followRecords(follower: (text: string) => void): void {
  followers.add(follower)
}

/** For everything that changes what the text says; many changes at once are told once. */
export function recordsChanged(): void {
  if (isTelling || followers.size === 0) return
  isTelling = true
  setImmediate(() => {
    isTelling = false
    for (const follower of followers) follower(records.text())
  })
}

/** Takes something out of a list; false when it isn't in it. */
export function forget<T>(list: T[], item: T): boolean {
  const index = list.indexOf(item)
  if (index >= 0) list.splice(index, 1)
  return index >= 0
}

function trayLines({ toolTip, menu }: { toolTip: string; menu: Menu | null }): string[] {
  return [`Tray icon: ${toolTip.replaceAll('\n', ' | ')}`, ...(menu ? menuLines(menu, 1) : [])]
}

function menuLines({ items }: Menu, depth: number): string[] {
  return items
    .filter(({ visible }) => visible)
    .flatMap((item) => [
      `${'  '.repeat(depth)}${itemLine(item)}`,
      ...(item.submenu ? menuLines(item.submenu, depth + 1) : []),
    ])
}

function itemLine({ type, label, checked, enabled, accelerator }: MenuItem): string {
  if (type === 'separator') return '---'
  const tick = { checkbox: checked ? '[x] ' : '[ ] ', radio: checked ? '(x) ' : '( ) ' }[type as string] ?? ''
  const keys = accelerator ? `  ${accelerator}` : ''
  return `${tick}${label.replaceAll('&&', '&')}${keys}${enabled ? '' : '  (disabled)'}`
}

function notificationLines({ title, body, actions, toastXml }: Notification): string[] {
  const buttons = actions.map(({ text }) => `[${text}]`).join(' ')
  const lines = toastXml ? [toastXml] : [...body.split('\n'), buttons].filter(Boolean)
  return [`Notification: ${title}`, ...lines.map((line) => `  ${line}`)]
}
