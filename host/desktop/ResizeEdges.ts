import type { Rectangle } from 'electron'
import type { Desktop } from './Desktop'

const thickness = 5
const corner = 12

/** How the window manager numbers the edges, with the glyph of each one's pointer in the cursor font. */
const edges = [
  { direction: 1, glyph: 138, place: (w: number, _h: number) => [corner, 0, w - 2 * corner, thickness] },
  {
    direction: 3,
    glyph: 96,
    place: (w: number, h: number) => [w - thickness, corner, thickness, h - 2 * corner],
  },
  {
    direction: 5,
    glyph: 16,
    place: (w: number, h: number) => [corner, h - thickness, w - 2 * corner, thickness],
  },
  { direction: 7, glyph: 70, place: (_w: number, h: number) => [0, corner, thickness, h - 2 * corner] },
  { direction: 0, glyph: 134, place: () => [0, 0, corner, corner] },
  { direction: 2, glyph: 136, place: (w: number) => [w - corner, 0, corner, corner] },
  { direction: 4, glyph: 14, place: (w: number, h: number) => [w - corner, h - corner, corner, corner] },
  { direction: 6, glyph: 12, place: (_w: number, h: number) => [0, h - corner, corner, corner] },
]

/** Unseen strips along the edges of a window without a frame, by which it is resized. */
export class ResizeEdges {
  private readonly strips: number[]

  constructor(
    private readonly desktop: Desktop,
    window: number,
    size: Rectangle,
  ) {
    const { X, mask } = desktop
    const font = X.AllocID()
    X.OpenFont(font, 'cursor')
    this.strips = edges.map(({ direction, glyph }) => {
      const cursor = X.AllocID()
      const [black, white] = [
        { R: 0, G: 0, B: 0 },
        { R: 0xffff, G: 0xffff, B: 0xffff },
      ]
      X.CreateGlyphCursor(cursor, font, font, glyph, glyph + 1, black, white)
      const strip = X.AllocID()
      const inputOnly = 2
      X.CreateWindow(strip, window, 0, 0, 1, 1, 0, 0, inputOnly, 0, { eventMask: mask.ButtonPress!, cursor })
      desktop.listen(strip, (event) => {
        if (event.name !== 'ButtonPress' || event.keycode !== 1) return
        // The window manager takes the pointer over from here.
        X.UngrabPointer(0)
        desktop.askManager(window, '_NET_WM_MOVERESIZE', [event.rootx, event.rooty, direction, 1, 1])
      })
      return strip
    })
    this.place(size)
  }

  place({ width, height }: Rectangle): void {
    for (const [index, strip] of this.strips.entries()) {
      const [x = 0, y = 0, w = 1, h = 1] = edges[index]!.place(width, height)
      this.desktop.X.ConfigureWindow(strip, { x, y, width: Math.max(1, w), height: Math.max(1, h) })
    }
  }

  /** Above the pages of the window, unless it fills the screen. */
  show(on: boolean): void {
    for (const strip of this.strips) {
      if (on) {
        this.desktop.X.ConfigureWindow(strip, { stackMode: 0 })
        this.desktop.X.MapWindow(strip)
      } else this.desktop.X.UnmapWindow(strip)
    }
  }

  /** The window around them goes, and theirs with it. */
  forget(): void {
    for (const strip of this.strips) this.desktop.forget(strip)
  }
}
