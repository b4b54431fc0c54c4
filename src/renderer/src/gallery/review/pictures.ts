/**
 * Puts review pictures together and measures how far two of them are apart. Pictures come in as
 * base64 PNG, are decoded into images and drawn on a canvas of their own, from which either a new
 * PNG or the raw pixels are read. Each call makes its own canvases, so calls share no state.
 */
interface Place {
  readonly x: number
  readonly y: number
}

interface Area extends Place {
  readonly width: number
  readonly height: number
}

/** A picture put together from others, in pixels. Pictures travel as PNG in base64. */
export interface Composition {
  readonly width: number
  readonly height: number
  readonly background?: string
  /** A later piece lies on top. */
  readonly pieces: readonly (Place & {
    readonly png: string
    /** The part of the piece that is shown: all of it when absent. */
    readonly source?: Area
    readonly width?: number
    readonly height?: number
  })[]
}

export interface FrameStats {
  /** Over the area that both pictures cover, from 0 to 255. */
  readonly meanDifference: number
  /** The picture is of one colour. */
  readonly referenceFlat: boolean
  /**
   * The same test for the second picture, `own`.
   */
  readonly windowsFlat: boolean
}

/**
 * Without a background, the places that no piece covers stay transparent.
 */
export async function compose({ width, height, background, pieces }: Composition): Promise<string> {
  const context = canvasOf(width, height, 'no canvas to compose the review on')
  if (background !== undefined) {
    context.fillStyle = background
    context.fillRect(0, 0, context.canvas.width, context.canvas.height)
  }
  context.imageSmoothingQuality = 'high'
  // The pieces are awaited one by one, because the drawing order decides which lies on top.
  for (const piece of pieces) {
    const image = await loadImage(piece.png)
    const source = piece.source ?? { x: 0, y: 0, width: image.width, height: image.height }
    // A piece without a size of its own keeps that of its source: a 50 by 40 part is drawn at 50
    // by 40, unscaled.
    const { x, y, width = source.width, height = source.height } = piece
    context.drawImage(image, source.x, source.y, source.width, source.height, x, y, width, height)
  }
  // Only the part after the comma is the base64 data, and `loadImage` puts the prefix back.
  return context.canvas.toDataURL('image/png').split(',')[1]!
}

/** How far this system's frame is from a reference. */
export async function frameStats(reference: string, own: string): Promise<FrameStats> {
  const [a, b] = [await pixelsOf(reference), await pixelsOf(own)]
  const width = Math.min(a.width, b.width)
  const height = Math.min(a.height, b.height)
  let sum = 0
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      // Each picture has its own row length. With widths 10 and 8, the pixel at x 2, y 1 starts at
      // byte 48 in one and 40 in the other.
      const [i, j] = [4 * (y * a.width + x), 4 * (y * b.width + x)]
      for (let channel = 0; channel < 3; channel++) {
        // The three colours share a pixel's weight, so a difference of 30 in red alone adds 10.
        // Alpha is left out.
        sum += Math.abs(a.data[i + channel]! - b.data[j + channel]!) / 3
      }
    }
  }
  return {
    meanDifference: sum / Math.max(1, width * height),
    referenceFlat: isFlat(a),
    windowsFlat: isFlat(b),
  }
}

export async function loadImage(png: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.src = `data:image/png;base64,${png}`
  // Decoding has to finish first: until then the image has no size and nothing to draw.
  await image.decode().catch(() => {
    throw new Error('a review picture did not load')
  })
  return image
}

async function pixelsOf(png: string): Promise<ImageData> {
  const image = await loadImage(png)
  const context = canvasOf(image.width, image.height, 'no canvas to read the review pictures on')
  context.drawImage(image, 0, 0)
  return context.getImageData(0, 0, image.width, image.height)
}

function canvasOf(width: number, height: number, failure: string): CanvasRenderingContext2D {
  const canvas = document.createElement('canvas')
  // A canvas needs whole pixels and at least one: 480.5 becomes 481, and 0.4 becomes 1.
  canvas.width = Math.max(1, Math.round(width))
  canvas.height = Math.max(1, Math.round(height))
  const context = canvas.getContext('2d')
  if (!context) throw new Error(failure)
  return context
}

/** Transparency is no colour. */
function isFlat({ data }: ImageData): boolean {
  // Each byte is held against the same channel of the first pixel: index 9 is the green of the
  // third pixel and is compared with index 1.
  return data.every((value, index) => index % 4 === 3 || value === data[index % 4])
}
