import { Angle } from '../../kit/Angle'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { pointAround } from '../../kit/shapes'
import { esportsEmblem } from '../EsportsPack'

/** In sides of the square that the river runs through. */
const marks = {
  radius: 0.24,
  bank: { offset: 0.15, width: 0.1 },
  current: { width: 0.035, thinnest: 1.5, dash: [0.07, 0.06] },
}

/** The river bends by so much one way and then the other; across its middle lies this heading. */
const turn = 100
const across = 175

/** The settled distance of a bank from the middle of the river, and its width. */
export const { bank } = marks

/**
 * The river from its source on the upper left to its mouth, or a line beside it: toward the home side's bank on the
 * lower left, or toward the other one where the offset is negative.
 */
export function riverPath(square: CGRect, offset = 0): Path {
  const centre = { x: square.midX, y: square.midY }
  const { radians } = Angle.degrees(across)
  const at = (radius: number) => pointAround(centre, radius * square.width, radians)
  return Path.build((path) => {
    path.addArc({
      center: at(marks.radius),
      radius: (marks.radius - offset) * square.width,
      startAngle: Angle.degrees(across - 180 - turn),
      endAngle: Angle.degrees(across - 180),
      clockwise: false,
    })
    path.addArc({
      center: at(-marks.radius),
      radius: (marks.radius + offset) * square.width,
      startAngle: Angle.degrees(across),
      endAngle: Angle.degrees(across - turn),
      clockwise: true,
    })
  })
}

export function drawBank(context: SceneContext, square: CGRect, offset: number, ink: Color, part = 1): void {
  context.stroke(riverPath(square, offset), ink, roundLine(marks.bank.width * part * square.width))
}

/** Dashes down the middle, moved back by a part of the square. */
export function drawCurrent(context: SceneContext, square: CGRect, ink: Color, phase = 0): void {
  const side = square.width
  context.stroke(riverPath(square), ink, {
    lineWidth: lineWidth(square),
    dash: marks.current.dash.map((length) => length * side),
    dashPhase: phase * side,
  })
}

/** Both banks with the current between them, in one colour. */
export const Dota2Emblem = esportsEmblem('dota-2', (context, side, tint) => {
  const square = new CGRect(0, 0, side, side)
  drawBank(context, square, bank.offset, tint)
  drawBank(context, square, -bank.offset, tint)
  drawCurrent(context, square, tint)
})

/** What moves on the water is drawn in this width. */
export function lineWidth(square: CGRect): number {
  return Math.max(marks.current.thinnest, marks.current.width * square.width)
}
