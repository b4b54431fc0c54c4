import { roundHalfUp } from '../../core/base/numbers'
import { type Corner, clampBarScale, homeInset, maxBarScale, type Size } from '../../shared/barSizes'

/** In pixels that don't depend on the display's scaling; places may be negative. */
export interface Point {
  x: number
  y: number
}

export interface Rectangle extends Point {
  width: number
  height: number
}

export type Edge = 'bottom' | 'top' | 'left' | 'right'

/** The corner around which the score bar grows and shrinks. */
export interface BarAnchor {
  corner: Corner
  point: Point
}

interface DisplayAreas {
  bounds: Rectangle
  workArea: Rectangle
}

const snapDistance = 12
const flyoutGap = 12

// --- the flyout beside the taskbar ---

/** Where the taskbar is; an auto-hidden one is told by the tray icon. */
export function taskbarEdge(display: Rectangle, workArea: Rectangle, tray?: Rectangle): Edge {
  const gaps = gapsOf(display, workArea)
  const widest = preferred((edge) => -gaps[edge])
  if (gaps[widest] > 0) return widest
  if (!tray || (tray.width === 0 && tray.height === 0)) return 'bottom'
  const icon = centreOf(tray)
  const distances: Record<Edge, number> = {
    bottom: bottomOf(display) - icon.y,
    top: icon.y - display.y,
    left: icon.x - display.x,
    right: rightOf(display) - icon.x,
  }
  return preferred((edge) => distances[edge])
}

/** Whether the flyout can stand at the tray icon; one kept in the overflow area reports a place elsewhere. */
export function trayAnchors(
  tray: Rectangle | undefined,
  display: Rectangle,
  workArea: Rectangle,
): tray is Rectangle {
  if (!tray || tray.width <= 0 || tray.height <= 0) return false
  const { bottom, top, left, right } = gapsOf(display, workArea)
  return bottom + top + left + right <= 0 || !contains(workArea, centreOf(tray))
}

export interface FlyoutPlace {
  display: Rectangle
  workArea: Rectangle
  size: Size
  gap?: number
  platform: string
}

/** The corner of the work area nearest the notification area. */
export function flyoutCorner({ display, workArea, size, gap = flyoutGap, platform }: FlyoutPlace): Rectangle {
  const { width, height } = flyoutSize(size, workArea, gap)
  let edge = taskbarEdge(display, workArea)
  if (platform === 'linux') {
    // A panel at the top holds the status area whatever dock stands at the side.
    if (gapsOf(display, workArea).top > 0) edge = 'top'
    else if (edge === 'left') edge = 'bottom'
  }
  return {
    x: roundHalfUp(edge === 'left' ? workArea.x + gap : rightOf(workArea) - gap - width),
    y: roundHalfUp(edge === 'top' ? workArea.y + gap : bottomOf(workArea) - gap - height),
    width,
    height,
  }
}

/** Beside the taskbar, centred on the tray icon as far as the work area allows. */
export function flyoutBounds(place: FlyoutPlace & { tray?: Rectangle }): Rectangle {
  const { tray, display, workArea, size, gap = flyoutGap } = place
  if (!trayAnchors(tray, display, workArea)) return flyoutCorner(place)
  const { width, height } = flyoutSize(size, workArea, gap)
  const edge = taskbarEdge(display, workArea, tray)
  const icon = centreOf(tray)
  const left = workArea.x + gap
  const top = workArea.y + gap
  const right = rightOf(workArea) - gap - width
  const bottom = bottomOf(workArea) - gap - height
  const along =
    edge === 'bottom' || edge === 'top'
      ? { x: clamp(icon.x - width / 2, left, right), y: edge === 'top' ? top : bottom }
      : { x: edge === 'left' ? left : right, y: clamp(icon.y - height / 2, top, bottom) }
  return { x: roundHalfUp(along.x), y: roundHalfUp(along.y), width, height }
}

/** The flyout beside a score bar that would cover it: above it where there is room. */
export function clearOfBar(
  flyout: Rectangle,
  bar: Rectangle,
  workArea: Rectangle,
  gap = flyoutGap,
): Rectangle {
  if (overlapArea(flyout, bar) === 0) return flyout
  const places = [
    { ...flyout, y: bar.y - gap - flyout.height },
    { ...flyout, y: bottomOf(bar) + gap },
    { ...flyout, x: bar.x - gap - flyout.width },
    { ...flyout, x: rightOf(bar) + gap },
  ]
  return places.find((place) => overlapArea(place, workArea) === place.width * place.height) ?? flyout
}

// --- the score bar ---

/** The bar's first place: bottom right, where it covers no window's buttons. */
export function scoreBarHome(workArea: Rectangle, size: Size, inset = homeInset): Rectangle {
  return {
    x: roundHalfUp(rightOf(workArea) - inset - size.width),
    y: roundHalfUp(bottomOf(workArea) - inset - size.height),
    width: size.width,
    height: size.height,
  }
}

/** A dropped bar goes to an edge it lies near: the work area's, then the limit's. */
export function snapToWorkArea(
  bar: Rectangle,
  workArea: Rectangle,
  distance = snapDistance,
  limit = workArea,
): Rectangle {
  const snapped = (start: number, length: number, edges: readonly (readonly [number, number])[]) => {
    for (const [low, high] of edges) {
      if (Math.abs(start - low) <= distance) return low
      if (Math.abs(start + length - high) <= distance) return high - length
    }
    return start
  }
  const areas = [workArea, limit]
  const x = snapped(
    bar.x,
    bar.width,
    areas.map((area) => [area.x, rightOf(area)]),
  )
  const y = snapped(
    bar.y,
    bar.height,
    areas.map((area) => [area.y, bottomOf(area)]),
  )
  return clampInto({ ...bar, x, y }, limit)
}

/** The corner of the bar nearest the edges of an area. */
export function barCorner(bar: Rectangle, area: Rectangle): Corner {
  const centre = centreOf(bar)
  const middle = centreOf(area)
  const side = centre.x > middle.x ? 'Right' : 'Left'
  return centre.y > middle.y ? `bottom${side}` : `top${side}`
}

export function barAnchor(bar: Rectangle, area: Rectangle): BarAnchor {
  const corner = barCorner(bar, area)
  return { corner, point: cornerPoint(bar, corner) }
}

export function cornerPoint(bounds: Rectangle, corner: Corner): Point {
  return {
    x: isRight(corner) ? rightOf(bounds) : bounds.x,
    y: isBottom(corner) ? bottomOf(bounds) : bounds.y,
  }
}

/** Where the resize grip is drawn. */
export function oppositeCorner(corner: Corner): Corner {
  const side = isRight(corner) ? 'Left' : 'Right'
  return isBottom(corner) ? `top${side}` : `bottom${side}`
}

/** A rectangle of a size whose anchored corner stays where it is. */
export function anchoredBounds({ corner, point }: BarAnchor, { width, height }: Size): Rectangle {
  return {
    x: roundHalfUp(isRight(corner) ? point.x - width : point.x),
    y: roundHalfUp(isBottom(corner) ? point.y - height : point.y),
    width,
    height,
  }
}

/** The scene window shares the bar's corner, unless the area makes it move. */
export function sceneBarBounds(bar: Rectangle, area: Rectangle, scene: Size) {
  const anchor = barAnchor(bar, area)
  return { bounds: clampInto(anchoredBounds(anchor, scene), area), corner: anchor.corner }
}

/** The stored scale, as far as a display has room for it. */
export function fittedBarScale(stored: number, area: Rectangle): number {
  return Math.min(clampBarScale(stored), maxBarScale(area))
}

/** The bar grows as the pointer moves away from the anchored corner. */
export function gripScale(start: number, anchor: Point, pressed: Point, now: Point, largest: number): number {
  const before = Math.hypot(pressed.x - anchor.x, pressed.y - anchor.y)
  const distance = Math.hypot(now.x - anchor.x, now.y - anchor.y)
  return Math.min(clampBarScale(before > 0 ? (start * distance) / before : start), largest)
}

// --- whole device pixels ---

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

/** A rectangle inside an area, at whole device pixels. */
export function alignToDevicePixels(bounds: Rectangle, scaleFactor: number, area: Rectangle): Rectangle {
  const kept = clampInto(bounds, area)
  return {
    ...kept,
    x: alignInside(kept.x, scaleFactor, area.x, rightOf(area) - kept.width),
    y: alignInside(kept.y, scaleFactor, area.y, bottomOf(area) - kept.height),
  }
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

// --- any window ---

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
function clamp(value: number, low: number, high: number): number {
  return Math.max(low, Math.min(value, high))
}

function rightOf(one: Rectangle): number {
  return one.x + one.width
}

function bottomOf(one: Rectangle): number {
  return one.y + one.height
}

function centreOf(one: Rectangle): Point {
  return { x: one.x + one.width / 2, y: one.y + one.height / 2 }
}

/** The right and bottom edges lie outside. */
export function contains(area: Rectangle, { x, y }: Point): boolean {
  return x >= area.x && x < rightOf(area) && y >= area.y && y < bottomOf(area)
}

function gapsOf(display: Rectangle, workArea: Rectangle): Record<Edge, number> {
  return {
    bottom: bottomOf(display) - bottomOf(workArea),
    top: workArea.y - display.y,
    left: workArea.x - display.x,
    right: rightOf(display) - rightOf(workArea),
  }
}

/** The edge with the smallest measure; the first of equals. */
function preferred(measure: (edge: Edge) => number): Edge {
  const edges: Edge[] = ['bottom', 'top', 'left', 'right']
  return edges.reduce((best, edge) => (measure(edge) < measure(best) ? edge : best))
}

function flyoutSize(size: Size, workArea: Rectangle, gap: number): Size {
  const fitted = (length: number, room: number) => roundHalfUp(Math.min(length, Math.max(0, room - 2 * gap)))
  return { width: fitted(size.width, workArea.width), height: fitted(size.height, workArea.height) }
}

function isRight(corner: Corner): boolean {
  return corner === 'topRight' || corner === 'bottomRight'
}

function isBottom(corner: Corner): boolean {
  return corner === 'bottomLeft' || corner === 'bottomRight'
}
