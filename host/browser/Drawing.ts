import { isDeepStrictEqual } from 'node:util'
import type { Rectangle } from 'electron'
import { colourOf } from '../colour'
import { outlineOf } from '../desktop/outline'
import { warnOfMissing } from '../missing'
import type { OpenedPage } from './PageOpener'

type Size = Pick<Rectangle, 'width' | 'height'>

/** How a page is drawn: how large, in how many pixels, for which theme. */
export class Drawing {
  private zoomFactor = 1
  private size: Size = { width: 0, height: 0 }
  private isScaled = false

  constructor(
    private readonly page: Promise<OpenedPage>,
    /** Pixels for each point: more than one only for pages that are drawn for a picture. */
    private readonly density: number,
  ) {}

  get zoom(): number {
    return this.zoomFactor
  }

  set zoom(factor: number) {
    if (factor === this.zoomFactor) return
    this.zoomFactor = factor
    this.scale()
  }

  resize({ width, height }: Size): void {
    this.size = { width, height }
    this.scale()
  }

  /** What style sheets can ask about the person's desktop. */
  follow(desktop: { isDark: boolean; hasHighContrast: boolean; hasReducedMotion: boolean }): void {
    const features = [
      { name: 'prefers-color-scheme', value: desktop.isDark ? 'dark' : 'light' },
      { name: 'forced-colors', value: desktop.hasHighContrast ? 'active' : 'none' },
      { name: 'prefers-reduced-motion', value: desktop.hasReducedMotion ? 'reduce' : 'no-preference' },
    ]
    this.tell('Emulation.setEmulatedMedia', { features })
  }

  /** The page as PNG, or the part of it that takes this area of its window. */
  async capture(area?: Rectangle): Promise<Buffer> {
    const { session } = await this.page
    const sides = area && Object.entries(area).map(([name, side]) => [name, side / this.zoomFactor])
    const { data } = await session.send<{ data: string }>('Page.captureScreenshot', {
      format: 'png',
      ...(sides ? { clip: { ...Object.fromEntries(sides), scale: 1 } } : {}),
    })
    return Buffer.from(data, 'base64')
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
    void this.page.then(({ session, targetId }) => {
      session.on<{ data: string; sessionId: number }>('Page.screencastFrame', ({ data, sessionId }) => {
        // The browser's picture of a magnified page holds a part of it alone.
        if (this.zoomFactor === 1) tell(outlineOf(Buffer.from(data, 'base64')))
        else {
          warnOfMissing('transparency of a magnified page')
          tell([{ x: 0, y: 0, ...this.size }])
        }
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

  private scale(): void {
    const { density, zoom, size } = this
    const wasScaled = this.isScaled
    this.isScaled = zoom !== 1 || density !== 1
    if (this.isScaled) {
      this.tell('Emulation.setDeviceMetricsOverride', {
        width: Math.round(size.width / zoom),
        height: Math.round(size.height / zoom),
        deviceScaleFactor: density * zoom,
        scale: zoom,
        mobile: false,
      })
    } else if (wasScaled) this.tell('Emulation.clearDeviceMetricsOverride', {})
  }

  private tell(method: string, params: Record<string, unknown>): void {
    void this.page.then(({ session }) => session.tell(method, params))
  }
}
