import type { CGPoint } from '../kit/CGPoint'
import { CGRect } from '../kit/CGRect'
import { Path } from '../kit/Path'
import { bracket, circle, line } from '../kit/shapes'
import { dashed } from './shapes'
import type { TeamSportFrame } from './TeamSportFrames'

/** The lines inside each playing area, whose edge is `area`. Lengths are shares of its length and of its depth. */
export const frameLines: Record<TeamSportFrame, (area: CGRect) => Path[]> = {
  court(area) {
    const { width: length, height: depth } = area
    const radius = 0.42 * depth
    const key = { length: 0.19 * length, depth: 0.36 * depth }
    return [
      across(area, 0.5),
      circle(middleOf(area), 0.18 * depth),
      ...ends(area).flatMap(({ x, facing }) => [
        Path.rect(new CGRect(x, area.midY - key.depth / 2, facing * key.length, key.depth)),
        line(
          ...arc({ x: x + facing * 0.055 * length, y: area.midY }, facing * radius, radius, [-80, 80], 16),
        ),
      ]),
    ]
  },

  field(area) {
    const yardLines = [1, 2, 3, 4, 5, 6, 7, 8, 9].map((tenth) => 0.09 + 0.082 * tenth)
    return [
      across(area, 0.09),
      across(area, 0.91),
      ...yardLines.flatMap((at) => [across(area, at, 0, 0.14), across(area, at, 0.86, 1)]),
      across(area, 0.5, 0.14, 0.86),
    ]
  },

  rink: (area) => [
    across(area, 0.5),
    across(area, 0.33),
    across(area, 0.67),
    circle(middleOf(area), 0.16 * area.height),
    across(area, 0.06, 0.11, 0.89),
    across(area, 0.94, 0.11, 0.89),
  ],

  cricketOval(area) {
    const { width: length, height: depth, midX, midY } = area
    const pitch = { length: 0.16 * length, depth: 0.09 * depth }
    const inner = arc({ x: midX, y: midY }, 0.3 * length, 0.3 * depth, [0, 360], 72)
    return [
      Path.rect(new CGRect(midX - pitch.length / 2, midY - pitch.depth / 2, pitch.length, pitch.depth)),
      dashed(inner, 18, true),
    ]
  },

  rugbyPitch: (area) => [
    ...[0.08, 0.5, 0.92].map((at) => across(area, at)),
    ...[0.26, 0.74].map((at) => dashed(crossing(area, at), 5)),
    ...[0.42, 0.58].map((at) => dashed(crossing(area, at), 7)),
  ],

  handballCourt(area) {
    const court = handballSurface(area)
    return [
      across(court, 0.5),
      ...ends(court).flatMap(({ x, facing }) => [
        line(...handballArea(court, x, facing, 0.3)),
        dashed(handballArea(court, x, facing, 0.45), 7),
        bracket(
          { x: x - facing * (court.minX - area.minX), y: court.midY },
          0.15 * court.height,
          facing,
          court.minX - area.minX,
        ),
      ]),
    ]
  },
}

/** The handball court between its end lines, without the goals behind them. */
export function handballSurface(rect: CGRect): CGRect {
  return rect.insetBy(0.03 * rect.width, 0)
}

function middleOf({ midX: x, midY: y }: CGRect): CGPoint {
  return { x, y }
}

/** A line across the playing area at a share of its length, from one share of its depth to another. */
function across(area: CGRect, at: number, from = 0, to = 1): Path {
  return line(...crossing(area, at, from, to))
}

function crossing({ minX, minY, width, height }: CGRect, at: number, from = 0, to = 1): CGPoint[] {
  const x = minX + at * width
  return [from, to].map((share) => ({ x, y: minY + share * height }))
}

/** Both ends, each with the direction of the middle. */
function ends({ minX, maxX }: CGRect): { x: number; facing: 1 | -1 }[] {
  return [
    { x: minX, facing: 1 },
    { x: maxX, facing: -1 },
  ]
}

/** The line at a distance from the goal: a quarter circle round each post, cut off by the side lines. */
function handballArea(court: CGRect, x: number, facing: 1 | -1, reach: number): CGPoint[] {
  const post = 0.075 * court.height
  const radius = reach * court.height
  const cut = (Math.acos(Math.min(1, (court.height / 2 - post) / radius)) * 180) / Math.PI
  return [
    ...arc({ x, y: court.midY - post }, facing * radius, radius, [cut - 90, 0], 18),
    ...arc({ x, y: court.midY + post }, facing * radius, radius, [0, 90 - cut], 18),
  ]
}

/**
 * Points along an ellipse between two angles, in degrees clockwise from the right. A negative half width mirrors it
 * to the left.
 */
function arc(
  { x, y }: CGPoint,
  halfWidth: number,
  halfHeight: number,
  [from, to]: [number, number],
  steps: number,
): CGPoint[] {
  return Array.from({ length: steps + 1 }, (_, step) => {
    const angle = ((from + ((to - from) * step) / steps) * Math.PI) / 180
    return { x: x + halfWidth * Math.cos(angle), y: y + halfHeight * Math.sin(angle) }
  })
}
