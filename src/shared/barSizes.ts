/** Sizes in pixels that don't depend on the display's scaling. */
export interface Size {
  readonly width: number
  readonly height: number
}

export type Corner = 'topLeft' | 'topRight' | 'bottomLeft' | 'bottomRight'

/** The score bar's scale; every scale is a whole number of steps above the smallest. */
export const barScaleRange = { min: 0.8, max: 2, step: 0.05, standard: 1 } as const

/** How far inside the edges of its work area the bar first stands. */
export const homeInset = 16

const standardRest: Size = { width: 300, height: 56 }
const steps = Math.round((barScaleRange.max - barScaleRange.min) / barScaleRange.step)

/** The scale the bar may have that is nearest to the one asked for. */
export function clampBarScale(scale: number): number {
  if (!Number.isFinite(scale)) return barScaleRange.standard
  const { min, max, step } = barScaleRange
  return scaleAt(Math.round((Math.min(Math.max(scale, min), max) - min) / step))
}

/** The bar's own window, which holds it at rest, and the window over it in which scenes play. */
export function barSizesAt(scale: number): { rest: Size; scene: Size } {
  const s = clampBarScale(scale)
  const rest = { width: toFour(standardRest.width * s), height: toFour(standardRest.height * s) }
  return {
    rest,
    scene: { width: Math.max(rest.width, toFour(480 * s)), height: rest.height + toFour(88 * s) },
  }
}

/** The largest scale whose scene window fits the work area with the bar at its first place. */
export function maxBarScale(workArea: Size): number {
  for (let step = steps; step > 0; step--) {
    const { scene } = barSizesAt(scaleAt(step))
    if (scene.width + homeInset <= workArea.width && scene.height + homeInset <= workArea.height) {
      return scaleAt(step)
    }
  }
  return barScaleRange.min
}

/** The bar is laid out at its standard width and drawn at this zoom, so a scale never changes the layout. */
export function barZoom(rest: Size): number {
  return rest.width / standardRest.width
}

export function barLayoutVars(rest: Size) {
  const zoom = barZoom(rest)
  return {
    restWidth: rest.width,
    restHeight: rest.height,
    zoom,
    layoutWidth: standardRest.width,
    layoutHeight: rest.height / zoom,
  }
}

/** The bar's size as its page finds it, or nothing while the page isn't laid out. */
export function restFromWindow(innerWidth: number, innerHeight: number): Size | undefined {
  return innerWidth > 0 && innerHeight > 0 ? { width: innerWidth, height: innerHeight } : undefined
}

function scaleAt(step: number): number {
  return Math.round((barScaleRange.min + step * barScaleRange.step) * 100) / 100
}

/** Multiples of four are whole device pixels at every display scaling from 100 % to 200 %. */
function toFour(length: number): number {
  return Math.round(length / 4) * 4
}
