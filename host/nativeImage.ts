import { existsSync, readFileSync } from 'node:fs'
import { extname } from 'node:path'
import type { Resvg as Renderer } from '@resvg/resvg-js'
import type { ResizeOptions, Size } from 'electron'
import { packages } from './packages'

interface Picture {
  scale: number
  /** PNG or JPEG. */
  data: Buffer
  pixels: Size
}

/** The files beside a picture that show it on denser displays: "icon@2x.png". */
const scales = [1, 1.25, 1.33, 1.4, 1.5, 1.8, 2, 2.5, 3, 4, 5]

/** A picture in the files it came as, one for each scale. Anything but PNG and JPEG is no picture. */
export class NativeImage {
  private readonly pictures: Picture[] = []

  constructor(data: Buffer, scale = 1) {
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
    return isPng(picture.data) ? picture.data : redrawn(picture, picture.pixels)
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
      resized.add(redrawn(picture, size), picture.scale)
    }
    return resized
  }

  /** Only macOS draws such images differently. */
  setTemplateImage(_on: boolean): void {}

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

function addFile(image: NativeImage, path: string, scale: number): void {
  if (existsSync(path)) image.add(readFileSync(path), scale)
}

function isPng(data: Buffer): boolean {
  return data.length >= 24 && data.readUInt32BE(0) === 0x89504e47
}

/** In pixels, from the header of a PNG or JPEG. */
function sizeOf(data: Buffer): Size | undefined {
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

/** The picture as a PNG of this many pixels. */
function redrawn({ data }: Picture, { width, height }: Size): Buffer {
  const { Resvg } = packages('@resvg/resvg-js') as { Resvg: typeof Renderer }
  const type = isPng(data) ? 'png' : 'jpeg'
  const image = `<image width="${width}" height="${height}" preserveAspectRatio="none" href="data:image/${type};base64,${data.toString('base64')}"/>`
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}">${image}</svg>`
  return new Resvg(drawing).render().asPng()
}
