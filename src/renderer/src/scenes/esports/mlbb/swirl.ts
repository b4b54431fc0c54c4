import type { Side } from '../../../../../core/model/Incident'
import type { CGPoint } from '../../kit/CGPoint'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { mix } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line, pointAround } from '../../kit/shapes'
import { smallEmblem } from '../EsportsPack'

/** Widths as fractions of the square's side, never below so many points. */
export interface SwirlStyle {
  readonly stroke: { readonly ofSide: number; readonly least: number }
  readonly node: { readonly ofSide: number; readonly least: number }
}

export const fullSwirl: SwirlStyle = {
  stroke: { ofSide: 0.06, least: 1.5 },
  node: { ofSide: 0.13, least: 0 },
}

const simpleSwirl: SwirlStyle = {
  stroke: { ofSide: 0.12, least: 1 },
  node: { ofSide: 0.15, least: 1 },
}

const marks = {
  margin: 0.02,
  /** Where an arm ends inside the node, as a fraction of the node's radius. */
  inner: 0.45,
  sweep: 1.25 * Math.PI,
  steps: 60,
}

/** Each arm starts on its own side, as the bar has them. */
const starts: Record<Side, number> = { home: Math.PI, away: 0 }

/** Two arms that spiral onto a node in the middle. */
export interface Swirl {
  readonly centre: CGPoint
  readonly stroke: number
  readonly node: number
  readonly outer: number
  readonly inner: number
}

export function swirlIn(square: CGRect, style: SwirlStyle): Swirl {
  const side = square.width
  const stroke = Math.max(style.stroke.least, style.stroke.ofSide * side)
  const node = Math.max(style.node.least, style.node.ofSide * side)
  return {
    centre: { x: square.midX, y: square.midY },
    stroke,
    node,
    outer: Math.max(0, side / 2 - stroke / 2 - marks.margin * side),
    inner: marks.inner * node,
  }
}

/** An arm from its outer end to as far as it has come, where the path's current point is. */
export function spiralArm({ centre, outer, inner }: Swirl, side: Side, turn = 0, upTo = 1): Path {
  const count = Math.max(1, Math.ceil(marks.steps * upTo))
  const points = Array.from({ length: count + 1 }, (_, step) => {
    const passed = (upTo * step) / count
    return pointAround(centre, mix(outer, inner, passed), starts[side] + turn + marks.sweep * passed)
  })
  return line(...points)
}

/** The whole swirl in one colour. */
export function drawMLBBEmblem(context: SceneContext, side: number, tint: Color): void {
  const style = side <= smallEmblem ? simpleSwirl : fullSwirl
  const swirl = swirlIn(new CGRect(0, 0, side, side), style)
  const arms = Path.build((path) => {
    path.addPath(spiralArm(swirl, 'home'))
    path.addPath(spiralArm(swirl, 'away'))
  })
  context.stroke(arms, tint, roundLine(swirl.stroke))
  context.fill(circle(swirl.centre, swirl.node), tint)
}
