export interface ArtworkImage {
  data: Uint8Array
  /** As the service names it, parameters included. */
  contentType: string
}

/** Images by path, bounded in number and in bytes. The least recently used goes first. */
export class ArtworkMemory {
  private readonly images = new Map<string, ArtworkImage>()
  private readonly limit: number
  private readonly byteLimit: number
  private bytes = 0

  constructor(limit: number, byteLimit: number) {
    this.limit = Math.max(1, limit)
    this.byteLimit = Math.max(1, byteLimit)
  }

  image(path: string): ArtworkImage | undefined {
    const image = this.images.get(path)
    if (image) {
      this.images.delete(path)
      this.images.set(path, image)
    }
    return image
  }

  /** The image just remembered stays, however large it is. */
  remember(image: ArtworkImage, path: string): void {
    this.forget(path)
    this.images.set(path, image)
    this.bytes += image.data.length
    for (const oldest of this.images.keys()) {
      const isFull = this.images.size > this.limit || this.bytes > this.byteLimit
      if (!isFull || oldest === path) break
      this.forget(oldest)
    }
  }

  removeAll(matches: (path: string) => boolean): void {
    for (const path of this.images.keys()) if (matches(path)) this.forget(path)
  }

  private forget(path: string): void {
    this.bytes -= this.images.get(path)?.data.length ?? 0
    this.images.delete(path)
  }
}
