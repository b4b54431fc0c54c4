/**
 * Narrows the browser's 2D context to a type that a canvas on the page and an offscreen one both
 * fit, so the same drawing code paints on either.
 */
type Context = CanvasRenderingContext2D

/**
 * These stay on a surface until set again, so drawing code writes even defaults, as `strokePath`
 * does for cap and join.
 */
type Settings =
  | 'globalAlpha'
  | 'globalCompositeOperation'
  | 'fillStyle'
  | 'strokeStyle'
  | 'lineWidth'
  | 'lineCap'
  | 'lineJoin'
  | 'miterLimit'
  | 'lineDashOffset'
  | 'font'
  | 'letterSpacing'
  | 'textAlign'
  | 'textBaseline'

type Steps = 'beginPath' | 'moveTo' | 'lineTo' | 'quadraticCurveTo' | 'bezierCurveTo' | 'closePath' | 'rect'

/** What the kit uses of a canvas's 2D context. */
export interface Surface
  extends Pick<Context, Settings | Steps | 'save' | 'restore' | 'fillRect' | 'clearRect' | 'fillText'> {
  readonly canvas: HTMLCanvasElement | OffscreenCanvas
  setTransform(a: number, b: number, c: number, d: number, tx: number, ty: number): void
  setLineDash(lengths: number[]): void
  fill(rule: CanvasFillRule): void
  stroke(): void
  clip(rule: CanvasFillRule): void
  drawImage(image: HTMLCanvasElement | OffscreenCanvas, x: number, y: number): void
  measureText(text: string): Pick<TextMetrics, 'width' | 'fontBoundingBoxAscent' | 'fontBoundingBoxDescent'>
}
