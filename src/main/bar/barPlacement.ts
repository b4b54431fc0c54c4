import { roundHalfUp } from '../../core/base/numbers'
import { type Corner, clampBarScale, homeInset, maxBarScale, type Size } from '../../shared/barSizes'
import {
  bottomOf,
  centredIn,
  centreOf,
  clampInto,
  type Point,
  type Rectangle,
  rightOf,
} from '../windows/rectangles'

/** The corner around which the score bar grows and shrinks. */
export interface BarAnchor {
  corner: Corner
  point: Point
}

/** How near an edge a dropped bar must lie to go there. */
export const snapDistance = 12

/** Where along the lower edge the bar first stands. */
export type HomeSide = 'right' | 'middle'

/** KDE has its notifications and the tray's menus at the right. `desktops` is as for `shortcutReach`. */
export function homeSideOn(desktops = ''): HomeSide {
  return desktops.toUpperCase().split(':').includes('KDE') ? 'middle' : 'right'
}

/** Where the bar ends there, as a part of the width: between the start menu and the notifications. */
const middleEnd = 0.71

/**
 * How far right of the exact middle the bar stands at least, so that its scenes open to the left, clear of the
 * notifications. Putting it on whole device pixels takes back three at most.
 */
const besideMiddle = 4

/** The bar's first place: at the bottom, where it covers no window's buttons. */
export function scoreBarHome(workArea: Rectangle, size: Size, side: HomeSide = 'right'): Rectangle {
  const middle = Math.max(
    workArea.x + workArea.width * middleEnd - size.width,
    centredIn(workArea, size).x + besideMiddle,
  )
  const right = rightOf(workArea) - homeInset - size.width
  return {
    x: roundHalfUp(side === 'middle' ? middle : right),
    y: roundHalfUp(bottomOf(workArea) - homeInset - size.height),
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

function isRight(corner: Corner): boolean {
  return corner === 'topRight' || corner === 'bottomRight'
}

function isBottom(corner: Corner): boolean {
  return corner === 'bottomLeft' || corner === 'bottomRight'
}
