import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import { Color } from '../../kit/Color'
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { inks } from '../../kit/inks'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line } from '../../kit/shapes'
import { placed } from '../shapes'

/** The ground that stumps stand on, between two places on the sheet. */
export function drawGround(
  context: SceneContext,
  box: DrawingSheet,
  from: number,
  to: number,
  y: number,
): void {
  context.stroke(line(box.point(from, y), box.point(to, y)), inks.fg.opacity(0.35), 1.2)
}

/** Stands on its foot, or leans about it: to the right for a positive angle. */
export function stump(foot: CGPoint, width: number, height: number, lean = 0): Path {
  return placed(Path.roundedRect(new CGRect(-width / 2, -height, width, height), 0.35 * width), foot, lean)
}

/** Three upright stumps about a place on the sheet, in its units. */
export function stumps(
  box: DrawingSheet,
  { x, foot, width, height, gap }: Record<'x' | 'foot' | 'width' | 'height' | 'gap', number>,
): Path {
  return Path.build((path) => {
    for (const offset of [-gap, 0, gap]) {
      path.addPath(stump(box.point(x + offset, foot), box.length(width), box.length(height)))
    }
  })
}

export function bail(centre: CGPoint, length: number, thickness: number, angle = 0): Path {
  const level = new CGRect(-length / 2, -thickness / 2, length, thickness)
  return placed(Path.roundedRect(level, 0.4 * thickness), centre, angle)
}

/** A bat in a side's colour, held at the end of its handle. It points to the right at an angle of 0. */
export function drawBat(
  context: SceneContext,
  grip: CGPoint,
  length: number,
  angle: number,
  colour: Color,
): void {
  const [handle, thickness, blade] = [0.34 * length, 0.1 * length, 0.31 * length]
  const bat = Path.build((path) => {
    // One point into the blade, so that no gap shows between them.
    const grip = new CGRect(0, -thickness / 2, handle + 1, thickness)
    path.addRoundedRect(grip, { width: thickness / 2, height: thickness / 2 })
    const corner = 0.28 * blade
    path.addRoundedRect(new CGRect(handle, -blade / 2, length - handle, blade), {
      width: corner,
      height: corner,
    })
  })
  context.fill(placed(bat, grip, angle), colour)
  context.stroke(placed(bat, grip, angle), Color.black.opacity(0.3), 0.8)
}

export function drawBall(context: SceneContext, centre: CGPoint, radius: number): void {
  const { x, y } = centre
  const seam = Path.build((path) => {
    path.move({ x: x - 0.72 * radius, y: y - 0.42 * radius })
    path.addQuadCurve({ x: x + 0.72 * radius, y: y - 0.42 * radius }, { x, y: y + 0.7 * radius })
  })
  context.fill(circle(centre, radius), inks.fg)
  context.stroke(seam, Color.black.opacity(0.4), roundLine(Math.max(0.5, 0.16 * radius)))
}
