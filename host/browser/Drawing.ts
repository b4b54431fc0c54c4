import { isDeepStrictEqual } from 'node:util'
import type { Rectangle } from 'electron'
import { colourOf } from '../colour'
import { outlineOf } from '../desktop/outline'
import { warnOfMissing } from '../missing'
import { sizeOf } from '../nativeImage'
import { screen } from '../screen'
import type { OpenedPage } from './PageOpener'

type Size = Pick<Rectangle, 'width' | 'height'>

/** How a page is drawn: how large, in how many pixels, for which theme. */
export class Drawing {
  private zoomFactor = 1
  private size: Size = { width: 0, height: 0 }
  private isScaled = false
  /** Pixels for each point. */
  private readonly density: number
  /** It leaves the page as large as it found it, so nothing may change that meanwhile. */
  private lastPicture: Promise<unknown> = Promise.resolve()

  constructor(
    private readonly page: Promise<OpenedPage>,
    /** Only of pages that nobody sees. */
    private readonly offscreen?: { deviceScaleFactor?: number },
  ) {
    this.density = offscreen?.deviceScaleFactor || 1
  }

  get zoom(): number {
    return this.zoomFactor
  }

  set zoom(factor: number) {
    if (factor === this.zoomFactor) return
    this.zoomFactor = factor
    this.scale()
  }

  resize({ width, height }: Size): void {
    this.size = this.offscreen
      ? { width: sideOnDisplay(width).points, height: sideOnDisplay(height).points }
      : { width, height }
    this.scale()
  }

  /** What style sheets can ask about the person's desktop. */
  follow(desktop: { isDark: boolean; isForced: boolean; hasReducedMotion: boolean }): void {
    const features = [
      { name: 'prefers-color-scheme', value: desktop.isDark ? 'dark' : 'light' },
      { name: 'forced-colors', value: desktop.isForced ? 'active' : 'none' },
      { name: 'prefers-reduced-motion', value: desktop.hasReducedMotion ? 'reduce' : 'no-preference' },
    ]
    this.tell('Emulation.setEmulatedMedia', { features })
  }

  /**
   * The page as PNG, or the part of it that takes this area of its window. It has as many pixels as the area has on
   * the display, however dense the page itself is drawn.
   */
  async capture(area?: Rectangle): Promise<Buffer> {
    const part = area ?? (this.offscreen && { x: 0, y: 0, ...this.size })
    if (!part) return this.takePicture()
    const [x, y, width, height] = [part.x, part.y, part.width, part.height].map((side) => side / this.zoom)
    const scale = sideOnDisplay(part.width).pixels / part.width / this.density
    return this.takePicture({ clip: { x, y, width, height, scale } })
  }

  /** Tells of each picture of a page that nobody sees, in the page's own pixels. By then the page has gone on. */
  watchPaints(onPaint: (png: Buffer) => void): void {
    let last: Buffer | undefined
    const paint = async (frame: Buffer) => {
      await this.lastPicture
      if (frame === last) onPaint(await this.takePicture())
    }
    this.watchFrames((frame) => {
      // Taking a picture makes frames itself: one as dense as the picture, and then the last once more.
      const isOwn = this.density > 1 && sizeOf(frame)?.width === this.size.width * this.density
      if (isOwn || last?.equals(frame)) return
      last = frame
      paint(frame).catch(() => {})
    })
  }

  /** What is seen where the page itself draws nothing. */
  setBackground(colour: string): void {
    const all = colourOf(colour)
    const [r, g, b] = [all >> 16, (all >> 8) & 0xff, all & 0xff]
    this.tell('Emulation.setDefaultBackgroundColorOverride', { color: { r, g, b, a: 1 } })
  }

  /** Draws on nothing, and tells which parts are not transparent, whenever others are. */
  watchOutline(onChange: (outline: Rectangle[]) => void): void {
    let told: Rectangle[] | undefined
    // A light that fades is many pictures of one outline.
    const tell = (outline: Rectangle[]) => {
      if (isDeepStrictEqual(outline, told)) return
      told = outline
      onChange(outline)
    }
    this.tell('Emulation.setDefaultBackgroundColorOverride', { color: { r: 0, g: 0, b: 0, a: 0 } })
    this.watchFrames((frame) => {
      // The browser's picture of a magnified page holds a part of it alone.
      if (this.zoomFactor === 1) return tell(outlineOf(frame))
      warnOfMissing('transparency of a magnified page')
      tell([{ x: 0, y: 0, ...this.size }])
    })
  }

  /** Hears, as PNG, of whatever the browser draws of the page. */
  private watchFrames(onFrame: (frame: Buffer) => void): void {
    void this.page.then(({ session, targetId }) => {
      session.on<{ data: string; sessionId: number }>('Page.screencastFrame', ({ data, sessionId }) => {
        onFrame(Buffer.from(data, 'base64'))
        session.tell('Page.screencastFrameAck', { sessionId })
      })
      session.on<{ frameId: string; name: string }>('Page.lifecycleEvent', ({ frameId, name }) => {
        if (name !== 'firstPaint' || frameId !== targetId) return
        // Each document may be drawn by another process, whose frames are asked for anew.
        session.tell('Page.stopScreencast')
        session.tell('Page.startScreencast', { format: 'png' })
      })
    })
  }

  private async takePicture(part = {}): Promise<Buffer> {
    const { session } = await this.page
    const picture = this.lastPicture.then(() =>
      session.send<{ data: string }>('Page.captureScreenshot', { format: 'png', ...part }),
    )
    this.lastPicture = picture.catch(() => {})
    return Buffer.from((await picture).data, 'base64')
  }

  private scale(): void {
    const { density, zoom, size } = this
    const wasScaled = this.isScaled
    const isScaled = zoom !== 1 || density !== 1
    this.isScaled = isScaled
    const metrics = {
      width: Math.round(size.width / zoom),
      height: Math.round(size.height / zoom),
      deviceScaleFactor: density * zoom,
      scale: zoom,
      mobile: false,
    }
    void this.lastPicture.then(() => {
      if (isScaled) this.tell('Emulation.setDeviceMetricsOverride', metrics)
      else if (wasScaled) this.tell('Emulation.clearDeviceMetricsOverride', {})
    })
  }

  private tell(method: string, params: Record<string, unknown>): void {
    void this.page.then(({ session }) => session.tell(method, params))
  }
}

/** A side of this many points takes whole pixels of the display, which are then told as whole points. */
function sideOnDisplay(side: number): { pixels: number; points: number } {
  const { scaleFactor } = screen.getPrimaryDisplay()
  const pixels = Math.ceil(side * scaleFactor)
  return { pixels, points: Math.ceil(pixels / scaleFactor) }
}
