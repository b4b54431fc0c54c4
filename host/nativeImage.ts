import { existsSync, readFileSync } from 'node:fs'
import { extname } from 'node:path'
import type { Resvg as Renderer } from '@resvg/resvg-js'
import type { Rectangle, ResizeOptions, Size } from 'electron'
import { packages } from './packages'

interface Picture {
  scale: number
  /** PNG or JPEG. */
  data: Buffer
  pixels: Size
}

/** The files beside a picture that show it on denser displays: "icon@2x.png". */
const scales = [1, 1.25, 1.33, 1.4, 1.5, 1.8, 2, 2.5, 3, 4, 5]

/** At scale 1, in pixels. */
const trayIcon = 16

/** A picture in the files it came as, one for each scale. Anything but PNG and JPEG is no picture. */
export class NativeImage {
  private readonly pictures: Picture[] = []

  constructor(
    data: Buffer,
    scale = 1,
    private readonly isIconFile = false,
  ) {
    this.add(data, scale)
  }

  isEmpty(): boolean {
    return this.pictures.length === 0
  }

  getScaleFactors(): number[] {
    return this.pictures.map(({ scale }) => scale)
  }

  getSize(scaleFactor = 1): Size {
    const picture = this.pictureFor(scaleFactor)
    if (!picture) return { width: 0, height: 0 }
    const { scale, pixels } = picture
    return { width: Math.round(pixels.width / scale), height: Math.round(pixels.height / scale) }
  }

  getAspectRatio(scaleFactor = 1): number {
    const { width, height } = this.getSize(scaleFactor)
    return height === 0 ? 1 : width / height
  }

  toPNG({ scaleFactor = 1 } = {}): Buffer {
    const picture = this.pictureFor(scaleFactor)
    if (!picture) return Buffer.alloc(0)
    return isPng(picture.data) ? picture.data : drawn(picture.data, picture.pixels).asPng()
  }

  toDataURL(options?: { scaleFactor?: number }): string {
    return `data:image/png;base64,${this.toPNG(options).toString('base64')}`
  }

  resize({ width, height }: ResizeOptions): NativeImage {
    const resized = new NativeImage(Buffer.alloc(0))
    const ratio = this.getAspectRatio()
    for (const picture of this.pictures) {
      const [wide, high] = [width ?? (height ?? 0) * ratio, height ?? (width ?? 0) / ratio]
      const size = { width: Math.round(wide * picture.scale), height: Math.round(high * picture.scale) }
      resized.add(drawn(picture.data, size).asPng(), picture.scale)
    }
    return resized
  }

  /** What lies in the picture of this part, which may be nothing. */
  crop({ x, y, width, height }: Rectangle): NativeImage {
    const cut = new NativeImage(Buffer.alloc(0))
    for (const { data, pixels, scale } of this.pictures) {
      const left = Math.round(Math.max(0, x) * scale)
      const top = Math.round(Math.max(0, y) * scale)
      const right = Math.min(pixels.width, Math.round((x + width) * scale))
      const bottom = Math.min(pixels.height, Math.round((y + height) * scale))
      if (right <= left || bottom <= top) continue
      const part = { x: left, y: top, width: right - left, height: bottom - top }
      cut.add(drawn(data, pixels, part).asPng(), scale)
    }
    return cut
  }

  /** Four bytes for each pixel: blue, green, red and how solid it is. */
  toBitmap({ scaleFactor = 1 } = {}): Buffer {
    const picture = this.pictureFor(scaleFactor)
    if (!picture) return Buffer.alloc(0)
    const { pixels } = drawn(picture.data, picture.pixels)
    for (let at = 0; at < pixels.length; at += 4) {
      const red = pixels[at]!
      pixels[at] = pixels[at + 2]!
      pixels[at + 2] = red
    }
    return pixels
  }

  /** Only macOS draws such images differently. */
  setTemplateImage(_on: boolean): void {}

  /** @internal How wide the picture is that Windows scales to a tray icon of this width. Only icon files have several. */
  widthForTray(pixels: number): number {
    return this.pictureFor(this.isIconFile ? pixels / trayIcon : 1)?.pixels.width ?? 0
  }

  /** @internal */
  add(data: Buffer, scale: number): void {
    const pixels = sizeOf(data)
    if (pixels) this.pictures.push({ scale, data, pixels })
  }

  private pictureFor(scaleFactor: number): Picture | undefined {
    const distance = ({ scale }: Picture) => Math.abs(scale - scaleFactor)
    return this.pictures.toSorted((one, other) => distance(one) - distance(other))[0]
  }
}

export const nativeImage = {
  createEmpty: () => new NativeImage(Buffer.alloc(0)),

  createFromBuffer: (data: Buffer, { scaleFactor = 1 } = {}) => new NativeImage(data, scaleFactor),

  createFromDataURL: (url: string) => new NativeImage(Buffer.from(url.slice(url.indexOf(',') + 1), 'base64')),

  createFromPath(path: string): NativeImage {
    if (extname(path) === '.ico') return iconFile(path)
    const image = nativeImage.createEmpty()
    const name = path.slice(0, path.length - extname(path).length)
    const own = /@([\d.]+)x$/.exec(name)
    if (own) addFile(image, path, Number(own[1]))
    else {
      addFile(image, path, 1)
      for (const scale of scales) addFile(image, `${name}@${scale}x${extname(path)}`, scale)
    }
    return image
  },
}

/** Begins with a list of how wide each picture is, how many bytes it has and where they begin. */
function iconFile(path: string): NativeImage {
  const image = new NativeImage(Buffer.alloc(0), 1, true)
  const data = existsSync(path) ? readFileSync(path) : Buffer.alloc(6)
  for (let at = 6; at < 6 + 16 * data.readUInt16LE(4); at += 16) {
    const [length, start] = [data.readUInt32LE(at + 8), data.readUInt32LE(at + 12)]
    image.add(data.subarray(start, start + length), data[at]! / trayIcon)
  }
  return image
}

function addFile(image: NativeImage, path: string, scale: number): void {
  if (existsSync(path)) image.add(readFileSync(path), scale)
}

function isPng(data: Buffer): boolean {
  return data.length >= 24 && data.readUInt32BE(0) === 0x89504e47
}

/** In pixels, from the header of a PNG or JPEG. */
export function sizeOf(data: Buffer): Size | undefined {
  if (isPng(data)) return { width: data.readUInt32BE(16), height: data.readUInt32BE(20) }
  if (data.length < 4 || data.readUInt16BE(0) !== 0xffd8) return undefined
  // Segment after segment, until the one that begins the frame.
  for (let at = 2; at + 9 < data.length; at += 2 + data.readUInt16BE(at + 2)) {
    const mark = data.readUInt16BE(at)
    const isFrame = mark >= 0xffc0 && mark <= 0xffcf && ![0xffc4, 0xffc8, 0xffcc].includes(mark)
    if (isFrame) return { width: data.readUInt16BE(at + 7), height: data.readUInt16BE(at + 5) }
  }
  return undefined
}

/** The picture drawn in this many pixels, or the part of it that lies there. */
function drawn(data: Buffer, { width, height }: Size, part: Rectangle = { x: 0, y: 0, width, height }) {
  const { Resvg } = packages('@resvg/resvg-js') as { Resvg: typeof Renderer }
  const type = isPng(data) ? 'png' : 'jpeg'
  const place = `x="${-part.x}" y="${-part.y}" width="${width}" height="${height}"`
  const image = `<image ${place} preserveAspectRatio="none" href="data:image/${type};base64,${data.toString('base64')}"/>`
  const size = `width="${part.width}" height="${part.height}"`
  return new Resvg(`<svg xmlns="http://www.w3.org/2000/svg" ${size}>${image}</svg>`).render()
}
