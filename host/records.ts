import type { Menu, Notification, Tray } from 'electron'

/** What this machine has no place for is kept here, so that tests see it and fire its events. */
export const records = {
  /** Every notification shown and not closed since. */
  notifications: [] as Notification[],
  /** The icon in the system tray, while there is one. */
  trays: [] as Tray[],
  /** The menus that are open now. */
  menus: [] as Menu[],
  /** The latest calls of everything else that shows nothing here, the oldest first. */
  calls: [] as { name: string; values: unknown[] }[],
}

const keptCalls = 200

export function record(name: string, ...values: unknown[]): void {
  records.calls.push({ name, values })
  if (records.calls.length > keptCalls) records.calls.shift()
}

/** Takes something out of a list that it may not be in. */
export function forget<T>(list: T[], item: T): void {
  const index = list.indexOf(item)
  if (index >= 0) list.splice(index, 1)
}
