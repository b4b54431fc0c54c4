/*
 * Gives menu items with a role their label, shortcut and action. A role is looked up by name
 * without regard to case, and its action gets the window it should work on, which may be
 * undefined; the window actions then do nothing, while quitting needs no window.
 */
import type { MenuItemConstructorOptions } from 'electron'
import { app } from './app'
import type { BaseWindow } from './BaseWindow'

interface Role {
  label: string
  accelerator?: string
  run?: (window: BaseWindow | undefined) => void
}

/** The items that the runtime fills in and runs by itself. One without `run` can be read here, not chosen. */
const roles: Record<string, Role> = {
  undo: { label: 'Undo', accelerator: 'CommandOrControl+Z' },
  redo: { label: 'Redo', accelerator: 'Shift+CommandOrControl+Z' },
  cut: { label: 'Cut', accelerator: 'CommandOrControl+X' },
  copy: { label: 'Copy', accelerator: 'CommandOrControl+C' },
  paste: { label: 'Paste', accelerator: 'CommandOrControl+V' },
  delete: { label: 'Delete' },
  selectall: { label: 'Select All', accelerator: 'CommandOrControl+A' },
  reload: { label: 'Reload', accelerator: 'CommandOrControl+R', run: (window) => pageOf(window)?.reload() },
  toggledevtools: { label: 'Toggle Developer Tools', accelerator: 'Control+Shift+I' },
  togglefullscreen: {
    label: 'Toggle Full Screen',
    accelerator: 'F11',
    run: (window) => window?.setFullScreen(!window.isFullScreen()),
  },
  minimize: { label: 'Minimize', accelerator: 'CommandOrControl+M', run: (window) => window?.minimize() },
  close: { label: 'Close', accelerator: 'CommandOrControl+W', run: (window) => window?.close() },
  quit: { label: 'Quit', accelerator: 'CommandOrControl+Q', run: () => app.quit() },
}

/**
 * The table's keys are in lower case, so "selectAll" finds `selectall`. No role gives undefined,
 * but an unknown one throws, so that an item doesn't end up silently without an action.
 */
export function roleOf(name: MenuItemConstructorOptions['role']): Role | undefined {
  if (name === undefined) return undefined
  const role = roles[name.toLowerCase()]
  if (!role) throw new Error(`The menu role "${name}" isn't carried on this machine.`)
  return role
}

/**
 * The type of a plain window has no page, hence the cast. Without a page this gives undefined, and
 * reloading is skipped.
 */
function pageOf(window: BaseWindow | undefined): { reload(): void } | undefined {
  return (window as { webContents?: { reload(): void } } | undefined)?.webContents
}
