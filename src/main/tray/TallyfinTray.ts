import { existsSync } from 'node:fs'
import { join } from 'node:path'
import { Menu, type NativeImage, nativeImage, type Point, type Rectangle, Tray } from 'electron'
import { MINUTE, SECOND } from '../../core/time/iso'
import { menuSignature, menuTemplate, type TrayMenuItem } from '../menus/TrayMenuItem'
import type { ForegroundLoan } from './ForegroundLoan'
import { barMenuThroughTray, trayIconFiles } from './trayHabits'
import { trayTooltip } from './trayStatus'

interface Options {
  iconsFolder: string
  tooltip: string
  /** Takes the icon's place on the screen, where the system tells it. */
  onClick: (bounds?: Rectangle) => void
  onDoubleClick: () => void
  /** Builds the menu as it is now. */
  menu: () => readonly TrayMenuItem[]
  /** Gives back the keys that another menu has taken. */
  foreground?: ForegroundLoan
  platform?: string
  /** Whether the program was started without a window, as it is at sign-in. */
  startedHidden?: boolean
}

/** The icon in the notification area, with its tooltip and its menu. */
export class TallyfinTray {
  /** How long a menu on Linux may show what has ended by time alone, such as a pause. */
  static readonly menuRefreshMs = MINUTE
  /** A menu popped up elsewhere counts as closed after so long, when nobody says that it has. */
  static readonly menuSafetyMs = 30 * SECOND
  /**
   * By then a desktop that starts with the program has its tray. The runtime looks for it once, as it makes the icon. It
   * can't be made anew: desktops would keep the first one's menu, in which nothing works any more.
   */
  static readonly lateDesktopMs = 10 * SECOND

  private readonly platform: string
  private readonly images: { idle: NativeImage; live: NativeImage }
  private tray: Tray | undefined
  /** The system shows a menu only for as long as somebody here has hold of it. */
  private poppedUp: Menu | undefined
  private live = false
  private tooltip: string
  private signature: string | undefined
  private recheck: NodeJS.Timeout | undefined
  private late: NodeJS.Timeout | undefined

  constructor(private readonly options: Options) {
    const { iconsFolder, tooltip, platform = 'win32', startedHidden = false } = options
    this.platform = platform
    this.tooltip = tooltip
    const files = trayIconFiles(platform, (file) => existsSync(join(iconsFolder, file)))
    const load = (file: string) => nativeImage.createFromPath(join(iconsFolder, file))
    this.images = { idle: load(files.idle), live: load(files.live) }
    if (platform === 'linux' && startedHidden) {
      this.late = setTimeout(() => this.putIcon(), TallyfinTray.lateDesktopMs).unref()
    } else this.putIcon()
  }

  get isLive(): boolean {
    return this.live
  }

  setLive(live: boolean): void {
    if (live === this.live) return
    this.live = live
    this.tray?.setImage(live ? this.images.live : this.images.idle)
  }

  setTooltip(text: string): void {
    this.tooltip = text
    this.tray?.setToolTip(trayTooltip(text))
  }

  /** On Linux the menu must stand before it is opened. It is replaced only when it shows something else. */
  refreshMenu(): void {
    if (this.platform !== 'linux' || !this.tray) return
    const items = this.options.menu()
    const signature = menuSignature(items)
    if (signature === this.signature) return
    this.signature = signature
    this.tray.setContextMenu(nativeMenu(items))
  }

  /** Where the icon is on the screen, if the system tells. */
  bounds(): Rectangle | undefined {
    try {
      const bounds = this.tray?.getBounds()
      return bounds && bounds.width > 0 && bounds.height > 0 ? bounds : undefined
    } catch {
      return undefined
    }
  }

  popUpMenu(): void {
    this.poppedUp = nativeMenu(this.options.menu())
    this.tray?.popUpContextMenu(this.poppedUp)
  }

  /**
   * Shows another menu at a point of the screen. `closed` hears of its end once.
   * False where the tray can't: then nothing shows, and `closed` hears nothing.
   */
  popUpAt(items: readonly TrayMenuItem[], point: Point, closed?: () => void): boolean {
    const { tray } = this
    if (!barMenuThroughTray(this.platform) || !tray) return false
    const { foreground } = this.options
    const menu = nativeMenu(items)
    this.poppedUp = menu
    const late = setTimeout(() => end(), TallyfinTray.menuSafetyMs)
    late.unref()
    let isOpen = true
    const end = () => {
      clearTimeout(late)
      if (isOpen) closed?.()
      isOpen = false
    }
    menu.once('menu-will-close', () => {
      foreground?.menuCloses()
      end()
    })
    try {
      foreground?.menuOpens()
      tray.popUpContextMenu(menu, point)
      foreground?.menuIsOpen()
    } catch (error) {
      end()
      throw error
    }
    return true
  }

  destroy(): void {
    clearInterval(this.recheck)
    clearTimeout(this.late)
    this.tray?.destroy()
    this.tray = undefined
  }

  private putIcon(): void {
    const tray = new Tray(this.live ? this.images.live : this.images.idle)
    this.tray = tray
    tray.setToolTip(trayTooltip(this.tooltip))
    if (this.platform === 'linux') this.listenOnLinux(tray)
    else this.listen(tray)
  }

  private listen(tray: Tray): void {
    const { onClick, onDoubleClick } = this.options
    tray.on('click', (_event, bounds) => onClick(bounds?.width > 0 ? bounds : this.bounds()))
    tray.on('double-click', onDoubleClick)
    // Also what Windows sends when the menu is opened by keyboard.
    tray.on('right-click', () => this.popUpMenu())
  }

  private listenOnLinux(tray: Tray): void {
    tray.on('click', () => this.options.onClick())
    this.refreshMenu()
    this.recheck = setInterval(() => this.refreshMenu(), TallyfinTray.menuRefreshMs)
    this.recheck.unref()
  }
}

function nativeMenu(items: readonly TrayMenuItem[]): Menu {
  return Menu.buildFromTemplate(menuTemplate(items))
}
