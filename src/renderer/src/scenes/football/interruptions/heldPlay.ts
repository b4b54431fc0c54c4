import type { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { bracket, line } from '../../kit/shapes'

// A suspended match and its resumption are one picture: play is a dot on a line, held between two brackets.

export function dotRadius(field: CGRect): number {
  return Math.min(6, 0.09 * field.height)
}

/** The line that play would go on along, its dashes moved forward by `flowed` points. */
export function drawPlayLine(context: SceneContext, { minX, maxX, midY }: CGRect, flowed = 0): void {
  const style = { ...roundLine(2), dash: [6, 5], dashPhase: -flowed }
  context.stroke(line({ x: minX, y: midY }, { x: maxX, y: midY }), inks.muted, style)
}

/** At the touchlines when `closed` is 0, round the dot when it is 1, and `squeezed` points further in. */
export function drawHold(
  context: SceneContext,
  field: CGRect,
  { closed, squeezed = 0, opacity = 1 }: { closed: number; squeezed?: number; opacity?: number },
): void {
  const reach = mix(field.width / 2 - 2, dotRadius(field) + 8, closed) - squeezed
  for (const facing of [1, -1] as const) {
    const middle = { x: field.midX - facing * reach, y: field.midY }
    context.stroke(bracket(middle, 0.6 * field.height, facing), inks.fg.opacity(opacity), roundLine(2.5))
  }
}
