import type { Angle } from './Angle'
import type { CGAffineTransform } from './CGAffineTransform'
import type { CGPoint } from './CGPoint'
import type { Color } from './Color'
import type { BlendMode } from './canvas/blendModes'
import type { CanvasTarget, DrawnText } from './canvas/CanvasTarget'
import { type DrawState, initialDrawState } from './canvas/DrawState'
import { fraction } from './fraction'
import type { Path } from './Path'
import type { StrokeStyle } from './StrokeStyle'

/**
 * What a scene's stage draws on, in points from the top-left corner of its box. To change the opacity, the clip or
 * the coordinates for one part of a drawing, draw that part on a `copy()`.
 */
export class SceneContext {
  constructor(
    private readonly target: CanvasTarget,
    private state: DrawState = initialDrawState,
  ) {}

  copy(): SceneContext {
    return new SceneContext(this.target, this.state)
  }

  /** Set, not multiplied: what should fade as a whole is drawn with `drawLayer`. */
  get opacity(): number {
    return this.state.opacity
  }
  set opacity(opacity: number) {
    if (opacity !== this.state.opacity) this.change({ opacity: fraction(opacity) })
  }

  get blendMode(): BlendMode {
    return this.state.blendMode
  }
  set blendMode(blendMode: BlendMode) {
    this.change({ blendMode })
  }

  get transform(): CGAffineTransform {
    return this.state.transform
  }
  set transform(transform: CGAffineTransform) {
    this.change({ transform })
  }

  /** Moves, scales and turns what is drawn from now on, within the coordinates as they are. */
  translateBy(x: number, y: number): void {
    this.transform = this.transform.translatedBy(x, y)
  }

  scaleBy(x: number, y: number): void {
    this.transform = this.transform.scaledBy(x, y)
  }

  rotate(angle: Angle): void {
    this.transform = this.transform.rotated(angle.radians)
  }

  concatenate(matrix: CGAffineTransform): void {
    this.transform = matrix.concatenating(this.transform)
  }

  /** Keeps what is drawn from now on inside the path too, or outside it. A clip stays where it was set. */
  clip(path: Path, style: { eoFill?: boolean } = {}, options: { inverse?: boolean } = {}): void {
    const clip = {
      path: path.copy(),
      transform: this.transform,
      eoFill: style.eoFill ?? false,
      inverse: options.inverse ?? false,
    }
    this.change({ clips: [...this.state.clips, clip] })
  }

  fill(path: Path, color: Color, style: { eoFill?: boolean } = {}): void {
    this.target.fill(this.state, path, color, style.eoFill ?? false)
  }

  /** In a width or in a style of its own. */
  stroke(path: Path, color: Color, style: number | StrokeStyle = 1): void {
    this.target.stroke(this.state, path, color, typeof style === 'number' ? { lineWidth: style } : style)
  }

  /** The anchor is the point of the text's box, in fractions of it, that lies at `at`: its centre if not given. */
  draw(text: DrawnText, at: CGPoint, anchor: CGPoint = { x: 0.5, y: 0.5 }): void {
    this.target.text(this.state, text, at, anchor)
  }

  /** Lays on what the body draws as a whole, so that shapes on top of each other fade as one. */
  drawLayer(body: (context: SceneContext) => void): void {
    this.target.layer(this.state, (target, state) => body(new SceneContext(target, state)))
  }

  private change(fields: Partial<DrawState>): void {
    this.state = { ...this.state, ...fields }
  }
}
