/*
 * Replaces canvas contexts with a recorder, so that tests can read what was painted as data.
 * Drawing calls build a path in canvas coordinates, and painting calls store it as a mark together
 * with the settings of that moment. Recorders are kept by canvas, which lets a canvas drawn onto
 * another bring its marks along as a layer. Merely loading the module changes the global canvas
 * classes, so it has to be loaded before the code under test asks for a context.
 */
import { CGAffineTransform } from '../kit/CGAffineTransform'
import { CGRect } from '../kit/CGRect'
import type { Surface } from '../kit/canvas/Surface'
import { Path } from '../kit/Path'

/** One thing painted, with every point where it lies on the canvas. */
export interface Mark {
  readonly kind: 'fill' | 'stroke' | 'text' | 'layer'
  /** "rgb(255, 255, 255)"; empty for a layer. */
  readonly color: string
  /** The colour's opacity and the context's together. */
  readonly alpha: number
  readonly operator: GlobalCompositeOperation
  /** What is filled or stroked, or the box of a text. */
  readonly path: Path
  readonly evenOdd: boolean
  /**
   * The clips in force when the mark was made; they are recorded and not applied to the path.
   */
  readonly clips: readonly { readonly path: Path; readonly evenOdd: boolean }[]
  /** Of a stroke, as it was asked for. */
  readonly line?: { width: number; cap: string; join: string; dash: readonly number[]; phase: number }
  readonly text?: string
  /** What was painted on the layer that is laid on. */
  readonly layer?: readonly Mark[]
}

/**
 * This one object gives the settings their types, their starting values and the list of names that
 * save copies. A setting added here is therefore saved and restored too.
 */
const initialSettings = {
  matrix: CGAffineTransform.identity,
  clips: [] as Mark['clips'],
  dash: [] as readonly number[],
  globalAlpha: 1,
  globalCompositeOperation: 'source-over' as GlobalCompositeOperation,
  fillStyle: 'black' as Surface['fillStyle'],
  strokeStyle: 'black' as Surface['strokeStyle'],
  lineWidth: 1,
  lineCap: 'butt' as CanvasLineCap,
  lineJoin: 'miter' as CanvasLineJoin,
  miterLimit: 10,
  lineDashOffset: 0,
  font: '10px sans-serif',
  letterSpacing: '0px',
  textAlign: 'start' as CanvasTextAlign,
  textBaseline: 'alphabetic' as CanvasTextBaseline,
}

type Settings = typeof initialSettings

/**
 * The cast tells the compiler that instances carry the settings' fields, which spares the recorder
 * from declaring each again.
 */
const Settings = class {
  constructor() {
    Object.assign(this, initialSettings)
  }
} as new () => Settings

/** Stands in for a canvas's 2D context and keeps what is painted on it. A letter is half as wide as it is high. */
export class RecordingSurface extends Settings implements Surface {
  marks: Mark[] = []
  clears = 0
  private path = new Path()
  private readonly saved: Settings[] = []

  constructor(readonly canvas: HTMLCanvasElement | OffscreenCanvas) {
    super()
  }

  /**
   * Only the settings are copied; the current path and the marks stay out, as on a real canvas. A
   * shallow copy is enough because matrix, clips and dash are replaced and not changed in place.
   */
  save(): void {
    const names = Object.keys(initialSettings) as (keyof Settings)[]
    this.saved.push(Object.fromEntries(names.map((name) => [name, this[name]])) as unknown as Settings)
  }
  restore(): void {
    // With nothing saved, pop gives undefined, which Object.assign ignores, so an extra restore
    // changes nothing.
    Object.assign(this, this.saved.pop())
  }
  setTransform(a: number, b: number, c: number, d: number, tx: number, ty: number): void {
    this.matrix = new CGAffineTransform(a, b, c, d, tx, ty)
  }
  setLineDash(lengths: number[]): void {
    this.dash = [...lengths]
  }

  beginPath(): void {
    // Marks and clips hold on to the path they were given, so a new one is made here instead of
    // emptying the old.
    this.path = new Path()
  }
  moveTo(x: number, y: number): void {
    // Points are mapped as they are added, so a later change of the matrix leaves them where they
    // are.
    this.path.move(this.at(x, y))
  }
  lineTo(x: number, y: number): void {
    this.path.addLine(this.at(x, y))
  }
  quadraticCurveTo(x1: number, y1: number, x: number, y: number): void {
    this.path.addQuadCurve(this.at(x, y), this.at(x1, y1))
  }
  bezierCurveTo(x1: number, y1: number, x2: number, y2: number, x: number, y: number): void {
    this.path.addCurve(this.at(x, y), this.at(x1, y1), this.at(x2, y2))
  }
  closePath(): void {
    this.path.closeSubpath()
  }
  rect(x: number, y: number, width: number, height: number): void {
    this.path.addRect(new CGRect(x, y, width, height), this.matrix)
  }

  fill(rule: CanvasFillRule): void {
    this.mark('fill', this.fillStyle, this.path, { evenOdd: rule === 'evenodd' })
  }
  stroke(): void {
    const { lineWidth: width, lineCap: cap, lineJoin: join, dash, lineDashOffset: phase } = this
    this.mark('stroke', this.strokeStyle, this.path, { line: { width, cap, join, dash, phase } })
  }
  clip(rule: CanvasFillRule): void {
    // A new array keeps this clip out of marks already made and out of saved settings.
    this.clips = [...this.clips, { path: this.path, evenOdd: rule === 'evenodd' }]
  }
  fillRect(x: number, y: number, width: number, height: number): void {
    this.mark('fill', this.fillStyle, this.boxAt(x, y, width, height))
  }
  clearRect(): void {
    // Whatever box is asked for, all marks go. Since the array is replaced, a layer recorded
    // earlier keeps its own.
    this.marks = []
    this.clears += 1
  }
  drawImage(image: HTMLCanvasElement | OffscreenCanvas): void {
    this.mark('layer', '', new Path(), { layer: surfaceOf(image).marks })
  }

  measureText(text: string) {
    const size = this.fontSize
    // At 10px without extra spacing, four letters are 20 wide, with 7.5 above the baseline and 2.5
    // below.
    const width = text.length * (size / 2 + Number.parseFloat(this.letterSpacing))
    return { width, fontBoundingBoxAscent: size * 0.75, fontBoundingBoxDescent: size * 0.25 }
  }
  fillText(text: string, x: number, y: number): void {
    const { width, fontBoundingBoxAscent: ascent } = this.measureText(text)
    // The y given is the baseline, so the box begins one ascent higher: text of 10px at y 20 spans
    // 12.5 to 22.5.
    this.mark('text', this.fillStyle, this.boxAt(x, y - ascent, width, this.fontSize), { text })
  }

  private get fontSize(): number {
    // A font without a size in px gives NaN.
    return Number(/([\d.]+)px/.exec(this.font)?.[1])
  }

  private at(x: number, y: number) {
    return this.matrix.apply({ x, y })
  }

  private boxAt(x: number, y: number, width: number, height: number): Path {
    return Path.rect(new CGRect(x, y, width, height)).applying(this.matrix)
  }

  private mark(kind: Mark['kind'], color: Surface['fillStyle'], path: Path, more: Partial<Mark> = {}): void {
    const { globalAlpha: alpha, globalCompositeOperation: operator, clips } = this
    // What is passed in more comes last and so overrides the default of evenOdd.
    this.marks.push({ kind, color: `${color}`, alpha, operator, path, evenOdd: false, clips, ...more })
  }
}

/**
 * Keys are held weakly, so a recorder does not keep its canvas alive.
 */
const surfaces = new WeakMap<object, RecordingSurface>()

/** The recorder behind a canvas. */
export function surfaceOf(canvas: HTMLCanvasElement | OffscreenCanvas): RecordingSurface {
  // The first request creates the recorder and later ones return the same, so marks gather across
  // calls.
  const surface = surfaces.get(canvas) ?? new RecordingSurface(canvas)
  surfaces.set(canvas, surface)
  return surface
}

/** A canvas without a page. */
export class RecordingCanvas {
  constructor(
    readonly width: number,
    readonly height: number,
  ) {}

  getContext() {
    return surfaceOf(this as unknown as OffscreenCanvas)
  }
}

// Every canvas that the kit draws on while this module is loaded records.
Object.assign(globalThis, { OffscreenCanvas: RecordingCanvas })
// Without a DOM this class does not exist, and only the offscreen canvas is replaced.
if (typeof HTMLCanvasElement !== 'undefined') {
  Object.assign(HTMLCanvasElement.prototype, {
    getContext(this: HTMLCanvasElement) {
      return surfaceOf(this)
    },
  })
}
