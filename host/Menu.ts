import { EventEmitter } from 'node:events'
import type { MenuItemConstructorOptions, PopupOptions } from 'electron'
import { forget, records } from './records'

export class MenuItem {
  readonly id: string
  readonly type: NonNullable<MenuItemConstructorOptions['type']>
  readonly submenu: Menu | undefined
  label: string
  enabled: boolean
  visible: boolean
  checked: boolean
  readonly accelerator: string | null
  /** Chooses the item, as the person would. */
  readonly click: () => void

  constructor(options: MenuItemConstructorOptions) {
    this.id = options.id ?? ''
    this.type = options.type ?? (options.submenu ? 'submenu' : 'normal')
    this.label = options.label ?? ''
    this.enabled = options.enabled ?? true
    this.visible = options.visible ?? true
    this.checked = options.checked ?? false
    this.accelerator = options.accelerator ?? null
    this.submenu = Array.isArray(options.submenu) ? Menu.buildFromTemplate(options.submenu) : undefined
    this.click = () => {
      if (!this.enabled) return
      if (this.type === 'checkbox') this.checked = !this.checked
      options.click?.(this as never, undefined, {} as never)
    }
  }
}

/** A menu that nobody sees; tests read its items and choose among them. */
export class Menu extends EventEmitter {
  items: MenuItem[] = []
  private onClosed: (() => void) | undefined

  static buildFromTemplate(template: MenuItemConstructorOptions[]): Menu {
    const menu = new Menu()
    menu.items = template.map((options) => new MenuItem(options))
    return menu
  }

  static setApplicationMenu(_menu: Menu | null): void {}

  static getApplicationMenu(): Menu | null {
    return null
  }

  append(item: MenuItem): void {
    this.items.push(item)
  }

  getMenuItemById(id: string): MenuItem | null {
    return this.items.find((item) => item.id === id) ?? null
  }

  popup(options?: PopupOptions): void {
    this.onClosed = options?.callback
    records.menus.push(this as never)
    this.emit('menu-will-show', {})
  }

  closePopup(): void {
    if (!records.menus.includes(this as never)) return
    forget(records.menus, this as never)
    this.emit('menu-will-close', {})
    this.onClosed?.()
  }
}
