import type { MenuItemConstructorOptions } from 'electron'
import { describeError, log } from '../log'

/** An entry of a menu in plain values, as the tray and the score bar build theirs. Its words are the caller's. */
export type TrayMenuItem =
  | {
      kind: 'item'
      label: string
      enabled?: boolean
      /** Makes it a check item, or a radio item beside `radio`. */
      checked?: boolean
      radio?: boolean
      /** Keys that stand beside the label. The menu doesn't listen to them. */
      accelerator?: string
      click?: () => void
    }
  | { kind: 'separator' }
  | { kind: 'submenu'; label: string; enabled?: boolean; items: readonly TrayMenuItem[] }

/** The native menu of a model. */
export function menuTemplate(items: readonly TrayMenuItem[]): MenuItemConstructorOptions[] {
  return items.map((item) => {
    if (item.kind === 'separator') return { type: 'separator' }
    const { label, enabled = true } = item
    const common = { label: escapeMnemonic(label), enabled }
    if (item.kind === 'submenu') return { type: 'submenu', ...common, submenu: menuTemplate(item.items) }
    const { checked, radio, accelerator, click } = item
    return {
      type: checked === undefined ? 'normal' : radio ? 'radio' : 'checkbox',
      ...common,
      ...(checked !== undefined && { checked }),
      ...(accelerator !== undefined && { accelerator, registerAccelerator: false }),
      ...(click && { click: () => choose(label, click) }),
    }
  })
}

/** The native menu would take a single ampersand for the mark of an access key. */
export function escapeMnemonic(label: string): string {
  return label.replaceAll('&', '&&')
}

/** What a menu shows, without what it does. */
export function menuSignature(items: readonly TrayMenuItem[]): string {
  return JSON.stringify(items)
}

/** The menu goes on, whatever a choice in it runs into. */
function choose(label: string, run: () => void): void {
  try {
    run()
  } catch (error) {
    log(`"${label}" in a menu failed: ${describeError(error)}`)
  }
}
