import { BaseWindow, type BrowserWindow, Menu, type Point, screen } from 'electron'
import { menuTemplate, type TrayMenuItem } from '../menus/TrayMenuItem'
import type { TallyfinTray } from '../tray/TallyfinTray'
import { discardWindow } from '../windows/pages'

/** Milliseconds after which a window that was shown hasn't been given the focus. */
const focusMs = 200

interface Parts {
  tray: () => Pick<TallyfinTray, 'popUpAt'>
  /** The score bar's. */
  window: () => BrowserWindow | undefined
  log: (line: string) => void
}

/** The score bar's menu, at the pointer. */
export class BarMenu {
  /** Ends the menu that is open, or about to open. */
  private end = () => {}

  constructor(private readonly parts: Parts) {}

  /** `closed` hears of its end once. */
  popUp(items: readonly TrayMenuItem[], closed: () => void): void {
    const { tray, window } = this.parts
    const pointer = screen.getCursorScreenPoint()
    if (tray().popUpAt(items, pointer, closed)) return
    // While one menu is open no other opens.
    this.end()
    const bar = window()
    if (bar) this.open(Menu.buildFromTemplate(menuTemplate(items)), { pointer, bar, closed })
    else closed()
  }

  /**
   * Escape, and a click on what isn't a window of X11, close a menu only where its window has the focus. The bar never
   * has it, so the menu gets a window of its own that nobody sees.
   */
  private open(
    menu: Menu,
    { pointer, bar, closed }: { pointer: Point; bar: BrowserWindow; closed: () => void },
  ): void {
    const owner = new BaseWindow({
      ...pointer,
      width: 1,
      height: 1,
      show: false,
      frame: false,
      transparent: true,
      hasShadow: false,
      resizable: false,
      title: 'Tallyfin',
    })
    let isOpen = true
    const end = () => {
      if (!isOpen) return
      isOpen = false
      clearTimeout(late)
      menu.closePopup()
      discardWindow(owner)
      closed()
    }
    const popUpOn = (window: BaseWindow) => {
      owner.off('focus', focused)
      clearTimeout(late)
      try {
        const { x, y } = window.getBounds()
        menu.popup({ window, x: pointer.x - x, y: pointer.y - y, callback: end })
      } catch (error) {
        this.parts.log(`The score bar's menu could not open: ${error}`)
        end()
      }
    }
    const focused = () => popUpOn(owner)
    const late = setTimeout(() => {
      // The focus may come late. Then nobody but this window hears that it goes again.
      owner.on('blur', end)
      popUpOn(bar)
    }, focusMs)
    owner.on('focus', focused)
    this.end = end
    owner.show()
  }
}
