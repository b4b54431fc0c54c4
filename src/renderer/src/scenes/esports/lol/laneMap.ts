import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { line } from '../../kit/shapes'
import { esportsEmblem } from '../EsportsPack'
import { diamond } from '../shapes'

/** In sides of the square that the map fills. */
const marks = {
  /** Two corners hold the bases; the outer lanes turn at the other two. */
  corner: 0.17,
  turnRadius: 0.16,
  lane: { width: 0.05, thinnest: 1.5 },
  /** Half a base's diagonal. */
  base: 0.145,
}

/** Three lanes between two bases, which may be drawn larger or smaller than they are. */
export function drawLaneMap(context: SceneContext, square: CGRect, ink: Color, baseScale = 1): void {
  const { home, away, turns } = placesOn(square)
  const outerLanes = Path.build((path) => {
    path.move(home)
    path.addArcTangent(turns[0], away, marks.turnRadius * square.width)
    path.addLine(away)
    path.addArcTangent(turns[1], home, marks.turnRadius * square.width)
    path.closeSubpath()
  })
  const lane = roundLine(laneWidth(square))
  context.stroke(outerLanes, ink, lane)
  context.stroke(line(home, away), ink, lane)
  const base = marks.base * baseScale * square.width
  for (const centre of [home, away]) context.fill(diamond(centre, base), ink)
}

export const LoLEmblem = esportsEmblem('league-of-legends', (context, side, tint) => {
  drawLaneMap(context, new CGRect(0, 0, side, side), tint)
})

/** How far from its middle the map goes, with bases as much larger. */
export function reachOf(square: CGRect, baseScale: number): number {
  const { away } = placesOn(square)
  const toBase = Math.hypot(away.x - square.midX, away.y - square.midY)
  return toBase + marks.base * baseScale * square.width + laneWidth(square)
}

function laneWidth(square: CGRect): number {
  return Math.max(marks.lane.thinnest, marks.lane.width * square.width)
}

function placesOn(square: CGRect) {
  const {
    minX: left,
    minY: top,
    maxX: right,
    maxY: bottom,
  } = square.insetBy(marks.corner * square.width, marks.corner * square.width)
  const turns: readonly [CGPoint, CGPoint] = [
    { x: right, y: top },
    { x: left, y: bottom },
  ]
  return { home: { x: left, y: top }, away: { x: right, y: bottom }, turns }
}
