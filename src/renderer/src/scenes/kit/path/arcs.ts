import type { Angle } from '../Angle'
import type { CGAffineTransform } from '../CGAffineTransform'
import type { CGPoint } from '../CGPoint'
import type { Pen } from './Pen'

export interface Arc {
  readonly center: CGPoint
  readonly radius: number
  readonly startAngle: Angle
  readonly endAngle: Angle
  /** True turns toward smaller angles, which is anticlockwise on the screen. */
  readonly clockwise: boolean
  readonly transform?: CGAffineTransform
}

const fullTurn = 2 * Math.PI

/** An arc from its first point, with a line to that point when it joins a subpath. */
export function drawArc(pen: Pen, arc: Arc, joins: boolean): void {
  const { center, radius } = arc
  const start = arc.startAngle.radians
  const asked = arc.endAngle.radians - start
  const sweep = sweepOf(asked, arc.clockwise)

  let cos = Math.cos(start)
  let sin = Math.sin(start)
  pen[joins ? 'line' : 'move'](center.x + radius * cos, center.y + radius * sin)
  if (sweep === 0) return

  // An exact quarter turn stays one piece.
  const pieces = Math.max(1, Math.ceil(Math.abs(sweep) / (Math.PI / 2) - 1e-9))
  const step = sweep / pieces
  const handle = (4 / 3) * Math.tan(step / 4)
  for (let piece = 1; piece <= pieces; piece++) {
    const endCos = Math.cos(start + piece * step)
    const endSin = Math.sin(start + piece * step)
    pen.curve(
      center.x + radius * (cos - handle * sin),
      center.y + radius * (sin + handle * cos),
      center.x + radius * (endCos + handle * endSin),
      center.y + radius * (endSin - handle * endCos),
      center.x + radius * endCos,
      center.y + radius * endSin,
    )
    cos = endCos
    sin = endSin
  }
  if (asked === fullTurn) pen.close()
}

/** The angle to turn: the way round that was asked for, more than once if the angles say so. */
function sweepOf(asked: number, clockwise: boolean): number {
  if (clockwise && asked > 0) return (asked % fullTurn) - fullTurn
  if (!clockwise && asked < 0) return (asked % fullTurn) + fullTurn
  return asked
}

/** The arc that rounds the corner between two lines, unless there is no corner to round. */
export function tangentArc(from: CGPoint, corner: CGPoint, to: CGPoint, radius: number): Arc | undefined {
  const back = { x: from.x - corner.x, y: from.y - corner.y }
  const on = { x: to.x - corner.x, y: to.y - corner.y }
  const backLength = Math.hypot(back.x, back.y)
  const onLength = Math.hypot(on.x, on.y)
  const cross = back.x * on.y - back.y * on.x
  if (backLength === 0 || onLength === 0 || radius === 0 || Math.abs(cross) < 1e-12) return undefined

  const cosine = (back.x * on.x + back.y * on.y) / (backLength * onLength)
  const half = Math.acos(Math.min(1, Math.max(-1, cosine))) / 2
  const alongBack = along(corner, back, radius / Math.tan(half) / backLength)
  const alongOn = along(corner, on, radius / Math.tan(half) / onLength)
  const bisector = { x: back.x / backLength + on.x / onLength, y: back.y / backLength + on.y / onLength }
  const center = along(corner, bisector, radius / Math.sin(half) / Math.hypot(bisector.x, bisector.y))
  return {
    center,
    radius,
    startAngle: angleAbout(center, alongBack),
    endAngle: angleAbout(center, alongOn),
    clockwise: cross > 0,
  }
}

function along(point: CGPoint, direction: CGPoint, amount: number): CGPoint {
  return { x: point.x + direction.x * amount, y: point.y + direction.y * amount }
}

function angleAbout(center: CGPoint, { x, y }: CGPoint): Angle {
  return { radians: Math.atan2(y - center.y, x - center.x) }
}
