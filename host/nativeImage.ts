import { readFileSync } from 'node:fs'

const pngSignature = 0x89504e47

/** A picture as the PNG it came as. */
export class NativeImage {
  constructor(private readonly png: Buffer) {}

  isEmpty(): boolean {
    return this.png.length === 0
  }

  getSize(): { width: number; height: number } {
    if (this.png.length < 24 || this.png.readUInt32BE(0) !== pngSignature) return { width: 0, height: 0 }
    return { width: this.png.readUInt32BE(16), height: this.png.readUInt32BE(20) }
  }

  toPNG(): Buffer {
    return this.png
  }

  toDataURL(): string {
    return `data:image/png;base64,${this.png.toString('base64')}`
  }

  resize(_size: { width?: number; height?: number }): NativeImage {
    return this
  }

  setTemplateImage(_on: boolean): void {}
}

export const nativeImage = {
  createEmpty: () => new NativeImage(Buffer.alloc(0)),
  createFromBuffer: (png: Buffer) => new NativeImage(png),
  createFromDataURL: (url: string) => new NativeImage(Buffer.from(url.slice(url.indexOf(',') + 1), 'base64')),
  createFromPath(path: string): NativeImage {
    try {
      return new NativeImage(readFileSync(path))
    } catch {
      return nativeImage.createEmpty()
    }
  },
}
