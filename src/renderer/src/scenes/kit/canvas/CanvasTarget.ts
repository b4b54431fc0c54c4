import type { CGAffineTransform } from '../CGAffineTransform'
import type { CGPoint } from '../CGPoint'
import type { Color } from '../Color'
import { fraction } from '../fraction'
import type { Path } from '../Path'
import type { PathRegion } from '../path/PathRegion'
import type { StrokeStyle } from '../StrokeStyle'
import { areaOperators, blendOperators } from './blendModes'
import { type DrawState, initialDrawState } from './DrawState'
import type { LayerPool } from './LayerPool'
import type { Surface } from './Surface'

/** A text on one line, drawn by a scene. */
export interface DrawnText {
  readonly text: string
  /** As a style sheet writes it. */
  readonly font: string
  /** Letter spacing in points. */
  readonly tracking?: number
  readonly color: Color
}

/**
 * Paints on a canvas, or on a layer of it, at some pixels per point. Opacity, blend modes and plain clips are the
 * surface's own; only layers and regions take offscreen surfaces.
 */
export class CanvasTarget {
  constructor(
    private readonly surface: Surface,
    private readonly scale: number,
    private readonly pool: LayerPool,
  ) {}

  fill(state: DrawState, path: Path, color: Color, eoFill: boolean): void {
    if (drawsNothing(state, color)) return
    this.paint(state, inkOf(state, color), (surface) => {
      if (path.region) {
        this.drawRegion(surface, path, state.transform, color)
      } else {
        this.place(surface, state.transform)
        surface.fillStyle = color.opaqueCss
        fillPath(surface, path, eoFill)
      }
    })
  }

  stroke(state: DrawState, path: Path, color: Color, style: StrokeStyle): void {
    // A region has no outline to stroke.
    if (path.region) this.fill(state, path, color, false)
    else if (!drawsNothing(state, color)) {
      this.paint(state, inkOf(state, color), (surface) => {
        this.place(surface, state.transform)
        surface.strokeStyle = color.opaqueCss
        strokePath(surface, path, style)
      })
    }
  }

  /** The anchor is the point of the text's box, in fractions of it, that lies at `at`. */
  text(state: DrawState, text: DrawnText, at: CGPoint, anchor: CGPoint): void {
    this.paint(state, inkOf(state, text.color), (surface) => {
      this.place(surface, state.transform)
      surface.font = text.font
      surface.letterSpacing = `${text.tracking ?? 0}px`
      surface.fillStyle = text.color.opaqueCss
      surface.textBaseline = 'alphabetic'
      surface.textAlign = 'left'
      const { width, fontBoundingBoxAscent: ascent, fontBoundingBoxDescent } = surface.measureText(text.text)
      const top = at.y - (ascent + fontBoundingBoxDescent) * anchor.y
      surface.fillText(text.text, at.x - width * anchor.x, top + ascent)
    })
  }

  /** What the body draws is laid on as a whole, under the caller's opacity, blend mode and clips. */
  layer(state: DrawState, body: (target: CanvasTarget, state: DrawState) => void): void {
    this.pool.lend((layer) => {
      const { transform } = state
      body(new CanvasTarget(layer, this.scale, this.pool), { ...initialDrawState, transform })
      this.paint(state, 1, (surface) => lay(surface, layer))
    })
  }

  /** Under the state's own opacity the drawing is as strong as its ink. */
  private paint(state: DrawState, ink: number, drawing: (surface: Surface) => void): void {
    if (state.clips.some(({ path }) => path.region)) {
      this.pool.lend((layer) => {
        layer.globalAlpha = ink
        drawing(layer)
        this.cutToRegions(layer, state)
        this.paintPlainly(state, 1, (surface) => lay(surface, layer))
      })
    } else {
      this.paintPlainly(state, ink, drawing)
    }
  }

  private paintPlainly(state: DrawState, ink: number, drawing: (surface: Surface) => void): void {
    const { surface } = this
    const isClipped = state.clips.length > 0
    // Only a clip can't be set back by itself, and saving costs more than most shapes.
    if (isClipped) {
      surface.save()
      this.clipTo(state)
    }
    surface.globalAlpha = fraction(state.opacity) * ink
    surface.globalCompositeOperation = blendOperators[state.blendMode]
    drawing(surface)
    if (isClipped) surface.restore()
  }

  private clipTo({ clips }: DrawState): void {
    const { surface } = this
    for (const { path, transform, eoFill, inverse } of clips) {
      if (path.region) continue
      this.place(surface, transform)
      surface.beginPath()
      if (inverse) surface.rect(-1e6, -1e6, 2e6, 2e6)
      trace(surface, path)
      surface.clip(inverse || eoFill ? 'evenodd' : 'nonzero')
    }
  }

  /** Leaves of the layer what lies inside every region that clips, and outside every inverse one. */
  private cutToRegions(layer: Surface, { clips }: DrawState): void {
    layer.globalAlpha = 1
    for (const { path, transform, eoFill, inverse } of clips) {
      if (!path.region) continue
      this.pool.lend((mask) => {
        this.renderArea(mask, path, transform, eoFill)
        layer.globalCompositeOperation = inverse ? 'destination-out' : 'destination-in'
        lay(layer, mask)
      })
    }
  }

  private drawRegion(surface: Surface, path: Path, transform: CGAffineTransform, color: Color): void {
    this.pool.lend((mask) => {
      this.renderArea(mask, path, transform, false)
      mask.setTransform(1, 0, 0, 1, 0, 0)
      mask.globalCompositeOperation = 'source-in'
      mask.fillStyle = color.opaqueCss
      mask.fillRect(0, 0, this.pool.width, this.pool.height)
      lay(surface, mask)
    })
  }

  /** Whitens what a path covers on an empty surface. */
  private renderArea(surface: Surface, path: Path, transform: CGAffineTransform, eoFill: boolean): void {
    const { region } = path
    if (region) {
      this.renderRegion(surface, region, region.transform.concatenating(transform))
    } else {
      this.place(surface, transform)
      surface.fillStyle = 'white'
      fillPath(surface, path, eoFill)
    }
  }

  private renderRegion(surface: Surface, region: PathRegion, transform: CGAffineTransform): void {
    if (region.kind === 'boolean') {
      this.renderArea(surface, region.a, transform, region.eoFill)
      this.pool.lend((second) => {
        this.renderArea(second, region.b, transform, region.eoFill)
        surface.globalCompositeOperation = areaOperators[region.operation]
        lay(surface, second)
      })
    } else if (region.source.region) {
      this.renderArea(surface, region.source, transform, false)
    } else {
      this.place(surface, transform)
      surface.strokeStyle = 'white'
      strokePath(surface, region.source, region.style)
    }
  }

  private place(surface: Surface, { a, b, c, d, tx, ty }: CGAffineTransform): void {
    const { scale } = this
    surface.setTransform(a * scale, b * scale, c * scale, d * scale, tx * scale, ty * scale)
  }
}

/** A colour's own opacity, which "clear" doesn't look at. */
function inkOf({ blendMode }: DrawState, { a }: Color): number {
  return blendMode === 'clear' ? 1 : fraction(a)
}

function drawsNothing(state: DrawState, color: Color): boolean {
  return inkOf(state, color) === 0 && state.blendMode !== 'copy'
}

/** One surface over another, pixel for pixel. */
function lay(under: Surface, over: Surface): void {
  under.setTransform(1, 0, 0, 1, 0, 0)
  under.drawImage(over.canvas, 0, 0)
}

function fillPath(surface: Surface, path: Path, eoFill: boolean): void {
  const { plainRect } = path
  if (plainRect) {
    surface.fillRect(plainRect.x, plainRect.y, plainRect.w, plainRect.h)
    return
  }
  surface.beginPath()
  trace(surface, path)
  surface.fill(eoFill ? 'evenodd' : 'nonzero')
}

function strokePath(surface: Surface, path: Path, style: StrokeStyle): void {
  const { lineWidth = 1 } = style
  // A canvas ignores a width of 0 and goes on with the last one.
  if (!(lineWidth > 0)) return
  surface.lineWidth = lineWidth
  surface.lineCap = style.lineCap ?? 'butt'
  surface.lineJoin = style.lineJoin ?? 'miter'
  surface.miterLimit = style.miterLimit ?? 10
  surface.setLineDash((style.dash ?? noDash) as number[])
  surface.lineDashOffset = style.dashPhase ?? 0
  surface.beginPath()
  trace(surface, path)
  surface.stroke()
}

const noDash: readonly number[] = []

function trace(surface: Surface, path: Path): void {
  for (const element of path.elements) {
    switch (element.kind) {
      case 'move':
        surface.moveTo(element.to.x, element.to.y)
        break
      case 'line':
        surface.lineTo(element.to.x, element.to.y)
        break
      case 'quad':
        surface.quadraticCurveTo(element.control.x, element.control.y, element.to.x, element.to.y)
        break
      case 'curve': {
        const { control1, control2, to } = element
        surface.bezierCurveTo(control1.x, control1.y, control2.x, control2.y, to.x, to.y)
        break
      }
      case 'close':
        surface.closePath()
    }
  }
}
