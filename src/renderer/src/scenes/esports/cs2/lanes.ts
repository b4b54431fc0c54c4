import type { Side } from '../../../../../core/model/Incident'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { DrawingSheet } from '../../kit/DrawingSheet'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { polygon } from '../../kit/shapes'
import { esportsEmblem, smallEmblem } from '../EsportsPack'
import { Route } from '../Route'
import { squareAt } from '../shapes'

/** Two stepped ways to the middle of a sheet of that many units, mirrored through its centre. */
export const sheet = 18

const ways: Record<Side, readonly (readonly [x: number, y: number])[]> = {
  home: [
    [1.5, 4.5],
    [5, 4.5],
    [5, 9],
    [8.5, 9],
  ],
  away: [
    [16.5, 13.5],
    [13, 13.5],
    [13, 9],
    [9.5, 9],
  ],
}

/** What a lane is drawn with, in units of its sheet. */
export interface LaneStyle {
  readonly width: number
  readonly headLength: number
  readonly headHalfWidth: number
  /** The side of the square where the lane starts. */
  readonly spawn: number
}

export const fullLanes: LaneStyle = { width: 1.3, headLength: 2.3, headHalfWidth: 1.9, spawn: 2.4 }

/** For an emblem of few points a side: no squares, and never a hairline. */
function simpleLanes(side: number): LaneStyle {
  const width = (Math.max(1.1, 0.1 * side) * sheet) / side
  return { width, headLength: 2.6, headHalfWidth: 2.4, spawn: 0 }
}

export interface Lane {
  readonly spawn: Path
  readonly shaft: Path
  readonly head: Path
  /** The way that still lies ahead. */
  readonly ahead: Path
}

/** A lane that has come a part of its way, and may push some units past its end. */
export function lane(grid: DrawingSheet, side: Side, style: LaneStyle, progress = 1, push = 0): Lane {
  const points = ways[side].map(([x, y]) => grid.point(x, y))
  const route = new Route(points)
  const travelled = route.length * progress + grid.length(push)
  const headLength = grid.length(style.headLength)
  const grown = Math.min(1, travelled / headLength)
  const { point: tip, direction } = route.at(travelled)
  return {
    spawn: style.spawn > 0 ? Path.rect(squareAt(points[0]!, grid.length(style.spawn))) : new Path(),
    shaft: route.part(0, travelled - headLength / 2),
    head: arrowhead(tip, direction, headLength * grown, grid.length(style.headHalfWidth) * grown),
    ahead: route.part(travelled, route.length),
  }
}

/** Both lanes where they have met, in one colour. */
export const CS2Emblem = esportsEmblem('cs-go', (context, side, tint) => {
  const grid = new DrawingSheet(new CGRect(0, 0, side, side), sheet)
  const style = side <= smallEmblem ? simpleLanes(side) : fullLanes
  const lanes = [lane(grid, 'home', style), lane(grid, 'away', style)]
  const both = (part: keyof Lane) =>
    Path.build((path) => {
      for (const each of lanes) path.addPath(each[part])
    })
  context.stroke(both('shaft'), tint, roundLine(grid.length(style.width)))
  context.fill(both('head'), tint)
  context.fill(both('spawn'), tint)
})

function arrowhead(tip: CGPoint, direction: CGPoint, length: number, halfWidth: number): Path {
  if (length <= 0) return new Path()
  const base = { x: tip.x - direction.x * length, y: tip.y - direction.y * length }
  const [across, down] = [-direction.y * halfWidth, direction.x * halfWidth]
  return polygon(tip, { x: base.x + across, y: base.y + down }, { x: base.x - across, y: base.y - down })
}
