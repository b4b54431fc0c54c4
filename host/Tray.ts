import { EventEmitter } from 'node:events'
import type { Rectangle } from 'electron'
import type { Menu } from './Menu'
import type { NativeImage } from './nativeImage'
import { forget, records } from './records'

/** The icon in the system tray, which nobody sees; tests read it and fire its clicks. */
export class Tray extends EventEmitter {
  toolTip = ''
  menu: Menu | null = null
  private isGone = false

  constructor(public image: NativeImage | string) {
    super()
    records.trays.push(this as never)
  }

  setImage(image: NativeImage | string): void {
    this.image = image
  }

  setToolTip(text: string): void {
    this.toolTip = text
  }

  setContextMenu(menu: Menu | null): void {
    this.menu = menu
  }

  popUpContextMenu(menu = this.menu): void {
    menu?.popup()
  }

  getBounds(): Rectangle {
    return { x: 0, y: 0, width: 0, height: 0 }
  }

  isDestroyed(): boolean {
    return this.isGone
  }

  destroy(): void {
    this.isGone = true
    forget(records.trays, this as never)
  }
}
