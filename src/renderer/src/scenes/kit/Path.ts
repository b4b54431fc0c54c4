import { CGAffineTransform } from './CGAffineTransform'
import type { CGPoint } from './CGPoint'
import type { CGRect, CGSize } from './CGRect'
import { type Arc, drawArc, tangentArc } from './path/arcs'
import { boundsOf } from './path/bounds'
import { type CornerStyle, drawEllipse, drawRect, drawRoundedRect } from './path/outlines'
import { type PathElement, transformed } from './path/PathElement'
import type { BooleanOperation, PathRegion } from './path/PathRegion'
import { Pen } from './path/Pen'
import { type Segment, segmentsOf } from './path/segments'
import { svgPathDataOf } from './path/svgPathData'
import { trimmed, wholeLength } from './path/trim'
import type { StrokeStyle } from './StrokeStyle'

const { identity } = CGAffineTransform

/**
 * What scenes draw, clip to and measure: a list of elements that only grows, or a region, which never changes.
 * What gives a path gives a new one.
 */
export class Path {
  /** Set when this path is an area without an outline of its own. */
  readonly region?: PathRegion
  private readonly list: PathElement[]
  private wholeRect?: { readonly rect: CGRect; readonly elements: number }

  /** Takes the list over. */
  constructor(elements: PathElement[] = [], region?: PathRegion) {
    this.list = elements
    this.region = region
  }

  static rect(rect: CGRect): Path {
    const path = Path.build((path) => path.addRect(rect))
    path.wholeRect = { rect, elements: path.list.length }
    return path
  }

  static ellipseIn(rect: CGRect): Path {
    return Path.build((path) => path.addEllipse(rect))
  }

  static roundedRect(rect: CGRect, cornerRadius: number, style?: CornerStyle): Path {
    return Path.roundedRectSize(rect, { width: cornerRadius, height: cornerRadius }, style)
  }

  static roundedRectSize(rect: CGRect, cornerSize: CGSize, style?: CornerStyle): Path {
    return Path.build((path) => path.addRoundedRect(rect, cornerSize, style))
  }

  static build(body: (path: Path) => void): Path {
    const path = new Path()
    body(path)
    return path
  }

  copy(): Path {
    return new Path([...this.list], this.region)
  }

  /** The rectangle that this path is, if it is no more than one: a canvas fills that faster than any other path. */
  get plainRect(): CGRect | undefined {
    return this.wholeRect?.elements === this.list.length ? this.wholeRect.rect : undefined
  }

  /** None for a region. */
  get elements(): readonly PathElement[] {
    return this.list
  }

  forEach(body: (element: PathElement) => void): void {
    for (const element of this.list) body(element)
  }

  /** Never true for a region, whose bounds tell whether it covers anything. */
  get isEmpty(): boolean {
    return !this.region && this.list.length === 0
  }

  /** Where the next line starts. */
  get currentPoint(): CGPoint | undefined {
    const last = this.list.at(-1)
    if (last?.kind !== 'close') return last?.to
    return this.list.findLast((element) => element.kind === 'move')?.to
  }

  move(to: CGPoint): void {
    this.growing('move').push({ kind: 'move', to: pointAt(to) })
  }

  /** A move when there is nothing to draw a line from. */
  addLine(to: CGPoint): void {
    const list = this.growing('addLine')
    list.push({ kind: this.currentPoint ? 'line' : 'move', to: pointAt(to) })
  }

  /** The points joined by lines, as a subpath of their own. */
  addLines(points: readonly CGPoint[]): void {
    const list = this.growing('addLines')
    points.forEach((point, index) => {
      list.push({ kind: index === 0 ? 'move' : 'line', to: pointAt(point) })
    })
  }

  addQuadCurve(to: CGPoint, control: CGPoint): void {
    const list = this.growing('addQuadCurve')
    if (!this.currentPoint) this.move(control)
    list.push({ kind: 'quad', to: pointAt(to), control: pointAt(control) })
  }

  addCurve(to: CGPoint, control1: CGPoint, control2: CGPoint): void {
    const list = this.growing('addCurve')
    if (!this.currentPoint) this.move(control1)
    list.push({ kind: 'curve', to: pointAt(to), control1: pointAt(control1), control2: pointAt(control2) })
  }

  closeSubpath(): void {
    const list = this.growing('closeSubpath')
    if (list.length > 0) list.push({ kind: 'close' })
  }

  /** Each shape is a closed subpath of its own, clockwise on the screen. */
  addRect(rect: CGRect, transform = identity): void {
    drawRect(this.pen('addRect', transform), rect)
  }

  addRects(rects: readonly CGRect[]): void {
    for (const rect of rects) this.addRect(rect)
  }

  addEllipse(rect: CGRect, transform = identity): void {
    drawEllipse(this.pen('addEllipse', transform), rect)
  }

  addRoundedRect(
    rect: CGRect,
    cornerSize: CGSize,
    style: CornerStyle = 'continuous',
    transform = identity,
  ): void {
    drawRoundedRect(this.pen('addRoundedRect', transform), rect, cornerSize, style)
  }

  /** Joined to the current point by a line. */
  addArc(arc: Arc): void {
    drawArc(this.pen('addArc', arc.transform ?? identity), arc, this.currentPoint !== undefined)
  }

  /** A line toward the first point, rounded into the direction from there to the second. */
  addArcTangent(tangent1End: CGPoint, tangent2End: CGPoint, radius: number): void {
    this.growing('addArcTangent')
    const from = this.currentPoint
    const arc = from && tangentArc(from, tangent1End, tangent2End, radius)
    if (arc) this.addArc(arc)
    else this.addLine(tangent1End)
  }

  addPath(path: Path, transform = identity): void {
    const list = this.growing('addPath')
    if (path.region) throw new Error(`Path.addPath: the path added is ${aRegion}; draw it on its own`)
    list.push(...moved(path.list, transform))
  }

  applying(transform: CGAffineTransform): Path {
    const { region } = this
    if (!region) return new Path(moved(this.list, transform))
    return new Path([], { ...region, transform: region.transform.concatenating(transform) })
  }

  offsetBy(dx: number, dy: number): Path {
    return this.applying(CGAffineTransform.translation(dx, dy))
  }

  /** The area that a stroke of this path covers. */
  strokedPath(style: StrokeStyle): Path {
    return new Path([], { kind: 'stroked', source: this.copy(), style: { ...style }, transform: identity })
  }

  union(other: Path, eoFill = false): Path {
    return this.combined('union', other, eoFill)
  }

  subtracting(other: Path, eoFill = false): Path {
    return this.combined('subtracting', other, eoFill)
  }

  intersection(other: Path, eoFill = false): Path {
    return this.combined('intersection', other, eoFill)
  }

  symmetricDifference(other: Path, eoFill = false): Path {
    return this.combined('symmetricDifference', other, eoFill)
  }

  /** The pieces that are drawn, the line back of every close included. */
  get segments(): Segment[] {
    return segmentsOf(this.list)
  }

  get length(): number {
    return wholeLength(this.segments)
  }

  /** The part between two fractions of the length, as a line that is being drawn shows it. */
  trimmedPath(from: number, to: number): Path {
    if (this.region) throw new Error('Path.trimmedPath: a region cannot be trimmed')
    return new Path(trimmed(this.list, from, to))
  }

  /** The tight bounds of what is drawn, turning points of curves included; the null rectangle for nothing. */
  get boundingRect(): CGRect {
    return boundsOf(this)
  }

  get svgPathData(): string {
    if (this.region) throw new Error(`Path.svgPathData: ${aRegion} has no path data`)
    return svgPathDataOf(this.list)
  }

  private combined(operation: BooleanOperation, other: Path, eoFill: boolean): Path {
    const [a, b] = [this.copy(), other.copy()]
    return new Path([], { kind: 'boolean', operation, a, b, eoFill, transform: identity })
  }

  private pen(operation: string, transform: CGAffineTransform): Pen {
    return new Pen(this.growing(operation), transform)
  }

  private growing(operation: string): PathElement[] {
    if (this.region) throw new Error(`Path.${operation}: this path is ${aRegion} and takes no elements`)
    return this.list
  }
}

const aRegion = 'a region (strokedPath, union, subtracting or intersection)'

/** Its own copy: a caller may go on with the point it gave. */
function pointAt({ x, y }: CGPoint): CGPoint {
  return { x, y }
}

function moved(elements: readonly PathElement[], transform: CGAffineTransform): PathElement[] {
  return transform.isIdentity ? [...elements] : elements.map((element) => transformed(element, transform))
}
