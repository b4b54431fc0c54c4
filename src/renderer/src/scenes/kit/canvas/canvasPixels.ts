import { roundHalfUp } from '../../../../../core/base/numbers'
import type { CGSize } from '../CGRect'
import type { Surface } from './Surface'

export interface CanvasPixels extends CGSize {
  /** Pixels per point. */
  readonly scale: number
  /** Pixels around the box. */
  readonly margin: number
}

/** The pixels that a box takes at the display's density, enlarged by its scene's frame, with points around it. */
export function canvasPixels(size: CGSize, density: number, factor: number, margin = 0): CanvasPixels {
  const scale = (density || 1) * (factor > 0 && factor < Infinity ? factor : 1)
  const around = Math.ceil(margin * scale)
  const pixels = (length: number) => Math.max(1, roundHalfUp(length * scale) + 2 * around)
  return { width: pixels(size.width), height: pixels(size.height), scale, margin: around }
}

/** The canvas at that size and empty, if the page gives it a surface. */
export function clearedSurface(
  canvas: HTMLCanvasElement,
  { width, height }: CanvasPixels,
): Surface | undefined {
  // Setting a size takes new memory, even when it stays the same.
  if (canvas.width !== width) canvas.width = width
  if (canvas.height !== height) canvas.height = height
  const surface = canvas.getContext('2d')
  if (!surface) return undefined
  surface.setTransform(1, 0, 0, 1, 0, 0)
  surface.clearRect(0, 0, width, height)
  return surface
}
