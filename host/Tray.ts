/*
 * Keeps a tray icon as an entry in `records`, from its construction until `destroy`. The setters
 * and the menu calls first make sure that the tray still exists, and throw once it is gone. Its
 * menu opens through `Menu.open`, which closes another open one first.
 */
import type { Point, Rectangle } from 'electron'
import { ApiEmitter } from './ApiEmitter'
import type { Menu } from './Menu'
import { type NativeImage, nativeImage } from './nativeImage'
import { forget, records, recordsChanged } from './records'

/** The icon in the system tray, which nobody sees: `records` tells of it and `person` clicks it. */
export class Tray extends ApiEmitter {
  toolTip = ''
  menu: Menu | null = null
  image: NativeImage
  private isGone = false

  constructor(image: NativeImage | string) {
    super('Tray')
    // A path that gives no picture throws here, before the tray is listed, so a failed
    // construction leaves no entry.
    this.image = pictureOf(image)
    records.trays.push(this as never)
    recordsChanged()
  }

  setImage(image: NativeImage | string): void {
    this.mustExist()
    this.image = pictureOf(image)
  }

  setToolTip(text: string): void {
    this.mustExist()
    this.toolTip = text
    recordsChanged()
  }

  setContextMenu(menu: Menu | null): void {
    this.mustExist()
    this.menu = menu
    recordsChanged()
  }

  popUpContextMenu(menu = this.menu, _position?: Point): void {
    this.mustExist()
    menu?.open()
  }

  closeContextMenu(): void {
    this.mustExist()
    for (const menu of records.menus) menu.closePopup()
  }

  /** The system tells a place on Windows and macOS only. */
  getBounds(): Rectangle {
    this.mustExist()
    return { x: 0, y: 0, width: 0, height: 0 }
  }

  isDestroyed(): boolean {
    return this.isGone
  }

  destroy(): void {
    // There is no `mustExist` before this, so destroying a tray twice doesn't throw.
    this.isGone = true
    forget(records.trays, this as never)
    recordsChanged()
  }

  private mustExist(): void {
    if (this.isGone) throw new Error('Tray is destroyed')
  }
}

function pictureOf(image: NativeImage | string): NativeImage {
  // An image object is taken as it is, even an empty one; only a path is checked for a picture.
  if (typeof image !== 'string') return image
  const picture = nativeImage.createFromPath(image)
  if (picture.isEmpty()) throw new Error(`Failed to load image from path '${image}'`)
  return picture
}
