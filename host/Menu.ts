import type { MenuItemConstructorOptions, PopupOptions, MenuItem as RuntimeItem } from 'electron'
import { ApiEmitter } from './ApiEmitter'
import type { BaseWindow } from './BaseWindow'
import { roleOf } from './menuRoles'
import { warnOfMissing } from './missing'
import { openWindows } from './openObjects'
import { forget, records, recordsChanged } from './records'

let lastCommand = 0

export class MenuItem {
  readonly commandId = ++lastCommand
  readonly id: string
  readonly type: NonNullable<MenuItemConstructorOptions['type']>
  readonly role: RuntimeItem['role']
  readonly submenu: Menu | undefined
  readonly accelerator: string | null
  readonly registerAccelerator: boolean
  /** The menu that it is in. */
  menu!: Menu
  label: string
  sublabel: string
  icon: MenuItemConstructorOptions['icon']
  enabled: boolean
  visible: boolean
  /** Does what the item is for; its menu stays as it is. */
  readonly click: (event?: object, window?: BaseWindow) => void
  private isChecked: boolean

  constructor(options: MenuItemConstructorOptions) {
    const role = roleOf(options.role)
    this.id = options.id ?? ''
    this.type = options.type ?? (options.submenu ? 'submenu' : 'normal')
    this.role = options.role as RuntimeItem['role']
    this.submenu = Array.isArray(options.submenu)
      ? Menu.buildFromTemplate(options.submenu)
      : (options.submenu as unknown as Menu | undefined)
    if (this.type === 'submenu' && !this.submenu) throw new Error('Invalid submenu')
    this.accelerator = options.accelerator ?? role?.accelerator ?? null
    this.registerAccelerator = options.registerAccelerator ?? true
    this.label = options.label ?? role?.label ?? ''
    this.sublabel = options.sublabel ?? ''
    this.icon = options.icon
    this.enabled = options.enabled ?? true
    this.visible = options.visible ?? true
    this.isChecked = options.checked ?? false
    this.click = (event = {}, window = focusedWindow()) => {
      if (this.type === 'checkbox') this.checked = !this.checked
      if (this.type === 'radio') this.checked = true
      if (!role) options.click?.(this as never, window as never, event as never)
      else if (role.run) role.run(window)
      else throw new Error(`The menu item "${this.label}" does nothing on this machine.`)
    }
  }

  get checked(): boolean {
    return this.isChecked
  }

  set checked(on: boolean) {
    if (this.type === 'radio' && on) {
      for (const other of this.menu.radiosBeside(this)) other.isChecked = false
    }
    this.isChecked = on
    recordsChanged()
  }

  /** @internal The person chooses it: its menu closes first. */
  choose(): void {
    const open = records.menus[0] as unknown as Menu | undefined
    open?.hide()
    try {
      this.click()
    } finally {
      open?.hasClosed()
    }
  }
}

/** A menu that nobody sees: `records` tells of it while it is open, and `person` chooses in it. */
export class Menu extends ApiEmitter {
  /** @internal Otherwise the runtime gives every window a menu of its own, whose keys work unseen. */
  static isApplicationMenuSet = false
  items: MenuItem[] = []
  private onClosed: (() => void) | undefined

  constructor() {
    super('Menu')
  }

  static buildFromTemplate(template: (MenuItemConstructorOptions | MenuItem)[]): Menu {
    const menu = new Menu()
    for (const item of template) menu.append(item instanceof MenuItem ? item : new MenuItem(item))
    return menu
  }

  static setApplicationMenu(menu: Menu | null): void {
    if (menu) warnOfMissing('application menu')
    Menu.isApplicationMenuSet = true
  }

  static getApplicationMenu(): Menu | null {
    return null
  }

  append(item: MenuItem): void {
    this.insert(this.items.length, item)
  }

  insert(position: number, item: MenuItem): void {
    item.menu = this
    this.items.splice(position, 0, item)
  }

  getMenuItemById(id: string): MenuItem | null {
    for (const item of this.items) {
      const found = item.id === id ? item : item.submenu?.getMenuItemById(id)
      if (found) return found
    }
    return null
  }

  /** Belongs to a window: where that has the focus, Escape closes the menu, and so does the focus as it goes. */
  popup({ window, callback }: PopupOptions = {}): void {
    const asked = window as unknown as BaseWindow
    const owner = openWindows.has(asked) ? asked : (focusedWindow() ?? [...openWindows][0])
    if (!owner) throw new Error('Cannot open Menu without a BaseWindow present')
    const [open] = records.menus
    if (open) {
      // It goes, and no other comes in its place.
      open.closePopup()
      return
    }
    this.open(callback)
    const close = () => this.closePopup()
    const letGo = owner.top.onEscape(close)
    owner.once('blur', close).once('closed', close)
    this.once('menu-will-close', () => {
      letGo()
      owner.off('blur', close).off('closed', close)
    })
  }

  closePopup(): void {
    if (this.hide()) this.hasClosed()
  }

  /** @internal Only one menu is open at a time: that of the tray takes the place of another. */
  open(onClosed?: () => void): void {
    for (const other of [...records.menus]) other.closePopup()
    this.onClosed = onClosed
    records.menus.push(this as never)
    recordsChanged()
    this.emit('menu-will-show', {})
  }

  /** @internal */
  hide(): boolean {
    if (!forget(records.menus, this as never)) return false
    recordsChanged()
    this.emit('menu-will-close', {})
    return true
  }

  /** @internal */
  hasClosed(): void {
    const tell = this.onClosed
    this.onClosed = undefined
    tell?.()
  }

  /** @internal The radio items that one choice is among: those up to the next separators. */
  radiosBeside(item: MenuItem): MenuItem[] {
    const at = this.items.indexOf(item)
    const isSeparator = ({ type }: MenuItem) => type === 'separator'
    const first = this.items.slice(0, at).findLastIndex(isSeparator) + 1
    const after = this.items.slice(at).findIndex(isSeparator)
    const end = after < 0 ? this.items.length : at + after
    return this.items.slice(first, end).filter((one) => one.type === 'radio' && one !== item)
  }
}

function focusedWindow(): BaseWindow | undefined {
  return [...openWindows].find((window) => window.isFocused())
}
