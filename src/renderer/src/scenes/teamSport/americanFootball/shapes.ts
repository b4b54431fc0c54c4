import type { CGPoint } from '../../kit/CGPoint'
import { Color } from '../../kit/Color'
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { placed } from '../shapes'

/** The ball from the side, as long as `length`. Its laces are on top when it lies level, at an angle of 0. */
export function drawBall(
  context: SceneContext,
  centre: CGPoint,
  length: number,
  colour: Color,
  angle = 0,
): void {
  const half = length / 2
  const body = Path.build((path) => {
    path.move({ x: -half, y: 0 })
    path.addQuadCurve({ x: half, y: 0 }, { x: 0, y: -1.25 * half })
    path.addQuadCurve({ x: -half, y: 0 }, { x: 0, y: 1.25 * half })
    path.closeSubpath()
  })
  const laces = Path.build((path) => {
    path.addLines([-0.38, 0.38].map((x) => ({ x: x * half, y: -0.14 * half })))
    for (const x of [-0.27, -0.09, 0.09, 0.27]) {
      path.addLines([-0.26, -0.02].map((y) => ({ x: x * half, y: y * half })))
    }
  })
  context.fill(placed(body, centre, angle), colour)
  context.stroke(placed(laces, centre, angle), Color.black.opacity(0.45), Math.max(0.6, 0.05 * length))
}

/** The posts from the front, in units of the sheet. */
export interface Uprights {
  readonly x: number
  readonly foot: number
  readonly crossbar: number
  readonly top: number
  readonly halfWidth: number
}

export function uprights(box: DrawingSheet, { x, foot, crossbar, top, halfWidth }: Uprights): Path {
  const [left, right] = [x - halfWidth, x + halfWidth]
  return Path.build((path) => {
    path.addLines([box.point(x, foot), box.point(x, crossbar)])
    path.addLines([
      box.point(left, top),
      box.point(left, crossbar),
      box.point(right, crossbar),
      box.point(right, top),
    ])
  })
}

/** Level lines along a stretch of the field, the last of which carries evenly spread yard ticks. */
export function yardLines(
  box: DrawingSheet,
  { from, to, lines, ticks }: { from: number; to: number; lines: readonly number[]; ticks: Ticks },
): Path {
  return Path.build((path) => {
    for (const y of lines) path.addLines([box.point(from, y), box.point(to, y)])
    const foot = lines.at(-1)!
    for (let tick = 1; tick <= ticks.count; tick += 1) {
      const x = ticks.from + ((ticks.to - ticks.from) * tick) / (ticks.count + 1)
      path.addLines([box.point(x, foot), box.point(x, foot - ticks.height)])
    }
  })
}

interface Ticks {
  readonly from: number
  readonly to: number
  readonly count: number
  readonly height: number
}

/** Across the field, with round ends. */
export function endZoneBar(box: DrawingSheet, x: number, width: number): Path {
  return Path.roundedRect(box.rect(x - width / 2, 10, width, 54), box.length(width / 2))
}
