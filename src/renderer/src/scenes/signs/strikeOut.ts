import type { CGPoint } from '../kit/CGPoint'
import { inks } from '../kit/inks'
import { roundLine } from '../kit/roundLine'
import type { SceneContext } from '../kit/SceneContext'
import { line } from '../kit/shapes'

/** A slash through what no longer counts, with a gap on either side. `shown` fades it in. */
export function strikeOut(context: SceneContext, from: CGPoint, to: CGPoint, width: number, shown = 1): void {
  const slash = line(from, to)
  context.stroke(slash, inks.surface, roundLine(9 * shown))
  context.stroke(slash, inks.fg.opacity(shown), roundLine(width))
}
