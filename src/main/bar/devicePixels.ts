import { roundHalfUp } from '../../core/base/numbers'
import { bottomOf, clamp, clampInto, type Point, type Rectangle, rightOf } from '../windows/rectangles'

/**
 * The nearest place, near a value, that is a whole device pixel. Between pixels, Windows puts a window on
 * a neighbouring one and reports it a pixel wider, and the bar and its scene no longer meet.
 */
export function onDevicePixel(value: number, scaleFactor: number): number {
  const start = roundHalfUp(value)
  if (!(Number.isFinite(scaleFactor) && scaleFactor > 0)) return start
  const place = [0, -1, 1, -2, 2, -3, 3].find((step) => isWhole((start + step) * scaleFactor))
  return start + (place ?? 0)
}

/** A rectangle inside an area, at whole device pixels, which are counted from an origin. */
export function alignToDevicePixels(
  bounds: Rectangle,
  scaleFactor: number,
  area: Rectangle,
  { x, y }: Point = { x: 0, y: 0 },
): Rectangle {
  const kept = clampInto(bounds, area)
  return {
    ...kept,
    x: x + alignInside(kept.x - x, scaleFactor, area.x - x, rightOf(area) - kept.width - x),
    y: y + alignInside(kept.y - y, scaleFactor, area.y - y, bottomOf(area) - kept.height - y),
  }
}

/**
 * Where a window lies that was asked to a place. At a scale that is no multiple of 25 % hardly any place is a whole
 * device pixel, and the system reports a window up to a point beside the place it was given.
 */
export function placeOf(reported: Rectangle, asked: Point, scaleFactor: number): Rectangle {
  const isNear = (got: number, wanted: number) => Math.abs(got - wanted) <= 1
  const isAsked = isNear(reported.x, asked.x) && isNear(reported.y, asked.y)
  if (Number.isInteger(scaleFactor * 4) || !isAsked) return reported
  return { ...reported, x: asked.x, y: asked.y }
}

function alignInside(value: number, scaleFactor: number, low: number, high: number): number {
  const inside = (place: number) => place >= low && place <= high
  const aligned = onDevicePixel(value, scaleFactor)
  if (inside(aligned)) return aligned
  const start = roundHalfUp(clamp(aligned, low, high))
  const inward = [0, 1, -1, 2, -2, 3, -3].map((step) => start + step)
  return inward.find((place) => inside(place) && isWhole(place * scaleFactor)) ?? start
}

function isWhole(pixels: number): boolean {
  return Math.abs(pixels - Math.round(pixels)) < 0.000001
}
