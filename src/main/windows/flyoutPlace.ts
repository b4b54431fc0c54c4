import { roundHalfUp } from '../../core/base/numbers'
import type { Size } from '../../shared/barSizes'
import { bottomOf, centreOf, clamp, contains, overlapArea, type Rectangle, rightOf } from './rectangles'

export type Edge = 'bottom' | 'top' | 'left' | 'right'

const flyoutGap = 12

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

/**
 * The flyout beside what others take, as near as can be to where it stands. `taken` is told from the most to the
 * least, for a screen without room beside it all; on the smallest the flyout gets lower.
 */
export function clearOf(
  flyout: Rectangle,
  taken: readonly Rectangle[],
  workArea: Rectangle,
  stands = flyout,
): Rectangle {
  for (const other of taken) {
    if (overlapArea(flyout, other) === 0) return flyout
    const places = [
      { ...flyout, y: other.y - flyoutGap - flyout.height },
      { ...flyout, y: bottomOf(other) + flyoutGap },
      { ...flyout, x: other.x - flyoutGap - flyout.width },
      { ...flyout, x: rightOf(other) + flyoutGap },
    ].filter((place) => overlapArea(place, workArea) === place.width * place.height)
    const [nearest] = places.toSorted((one, next) => distance(one, stands) - distance(next, stands))
    if (nearest) return nearest
  }
  const least = taken.at(-1)
  if (!least) return flyout
  const top = workArea.y + flyoutGap
  const [above, below] = [least.y - flyoutGap - top, bottomOf(workArea) - bottomOf(least) - 2 * flyoutGap]
  return above >= below
    ? { ...flyout, y: top, height: above }
    : { ...flyout, y: bottomOf(least) + flyoutGap, height: below }
}

/** By how much a window moves that may grow or shrink at its top or bottom. */
function distance(to: Rectangle, from: Rectangle): number {
  const upOrDown = Math.min(Math.abs(to.y - from.y), Math.abs(bottomOf(to) - bottomOf(from)))
  return Math.abs(to.x - from.x) + upOrDown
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
