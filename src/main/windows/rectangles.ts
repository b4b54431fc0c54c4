import { roundHalfUp } from '../../core/base/numbers'
import type { Size } from '../../shared/barSizes'

/** In pixels that don't depend on the display's scaling; places may be negative. */
export interface Point {
  x: number
  y: number
}

export interface Rectangle extends Point {
  width: number
  height: number
}

interface DisplayAreas {
  bounds: Rectangle
  workArea: Rectangle
}

/** Moves a rectangle into an area, and shrinks it only when it is larger. */
export function clampInto(bounds: Rectangle, area: Rectangle): Rectangle {
  const width = Math.min(bounds.width, area.width)
  const height = Math.min(bounds.height, area.height)
  return {
    x: roundHalfUp(clamp(bounds.x, area.x, rightOf(area) - width)),
    y: roundHalfUp(clamp(bounds.y, area.y, bottomOf(area) - height)),
    width,
    height,
  }
}

/** A remembered place on the display that it overlaps most, or the fallback where that display has gone. */
export function keepOnScreen(bounds: Rectangle, areas: readonly Rectangle[], fallback: Rectangle): Rectangle {
  const area = mostOverlapped(bounds, areas, (candidate) => candidate)
  return area ? clampInto(bounds, area) : fallback
}

export function centredIn(area: Rectangle, size: Size): Rectangle {
  const width = Math.min(size.width, area.width)
  const height = Math.min(size.height, area.height)
  return {
    x: roundHalfUp(area.x + (area.width - width) / 2),
    y: roundHalfUp(area.y + (area.height - height) / 2),
    width,
    height,
  }
}

/** A window as the pointer has dragged it since the press. */
export function dragged(bounds: Rectangle, pressed: Point, now: Point): Rectangle {
  return {
    ...bounds,
    x: roundHalfUp(bounds.x + now.x - pressed.x),
    y: roundHalfUp(bounds.y + now.y - pressed.y),
  }
}

/** The work area of the display that holds the first target found on any. */
export function workAreaOfFirst(
  targets: readonly (Rectangle | undefined)[],
  displays: readonly DisplayAreas[],
): Rectangle | undefined {
  for (const target of targets) {
    const display = target && mostOverlapped(target, displays, ({ bounds }) => bounds)
    if (display) return display.workArea
  }
  return undefined
}

export function boundingRect(rectangles: readonly Rectangle[]): Rectangle | undefined {
  if (rectangles.length === 0) return undefined
  const x = Math.min(...rectangles.map((one) => one.x))
  const y = Math.min(...rectangles.map((one) => one.y))
  return {
    x,
    y,
    width: Math.max(...rectangles.map(rightOf)) - x,
    height: Math.max(...rectangles.map(bottomOf)) - y,
  }
}

export function overlapArea(a: Rectangle, b: Rectangle): number {
  const width = Math.min(rightOf(a), rightOf(b)) - Math.max(a.x, b.x)
  const height = Math.min(bottomOf(a), bottomOf(b)) - Math.max(a.y, b.y)
  return width > 0 && height > 0 ? width * height : 0
}

/** The right and bottom edges lie outside. */
export function contains(area: Rectangle, { x, y }: Point): boolean {
  return x >= area.x && x < rightOf(area) && y >= area.y && y < bottomOf(area)
}

function mostOverlapped<T>(
  bounds: Rectangle,
  candidates: readonly T[],
  areaOf: (candidate: T) => Rectangle,
): T | undefined {
  let most = 0
  let found: T | undefined
  for (const candidate of candidates) {
    const overlap = overlapArea(bounds, areaOf(candidate))
    if (overlap > most) {
      most = overlap
      found = candidate
    }
  }
  return found
}

/** The low bound wins where the two cross: what is too large for an area sits at its left or top. */
export function clamp(value: number, low: number, high: number): number {
  return Math.max(low, Math.min(value, high))
}

export function rightOf(one: Rectangle): number {
  return one.x + one.width
}

export function bottomOf(one: Rectangle): number {
  return one.y + one.height
}

export function centreOf(one: Rectangle): Point {
  return { x: one.x + one.width / 2, y: one.y + one.height / 2 }
}
