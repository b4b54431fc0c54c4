import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { CGPoint } from '../../kit/CGPoint'
import { inks } from '../../kit/inks'
import { mix, segment } from '../../kit/motion'
import type { SceneContext } from '../../kit/SceneContext'
import { circle } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { type SceneTiming, sceneBeat } from '../../kit/time/SceneBeat'
import { SceneClock } from '../../kit/time/SceneClock'
import { type StageDrawing, stageScene } from '../../stageScene'

/** Where a compact cut has settled. */
const compactSettledAt = 0.85

/** As everywhere, but that a compact cut settles a little before its end, so that the last picture can be read. */
export const lineupBeat: SceneTiming = (presentation, date) => {
  if (presentation.variant !== 'compact') return sceneBeat(presentation, date)
  const progress = SceneClock.of(presentation).progress(date)
  return { t: mix(SceneClock.anticipationEnd, 1, segment(progress, 0, compactSettledAt)), opacity: 1 }
}

/** What a line-up says of one followed player, whose name stands under the word. */
export function playerScene(drawing: Pick<StageDrawing, 'name' | 'draw'>) {
  return stageScene({ ...drawing, timing: lineupBeat, line: ({ actorName }) => actorName })
}

/** The player's dot, in the colour of their team. */
export function drawPlayer(
  context: SceneContext,
  presentation: ScenePresentation,
  at: CGPoint,
  radius: number,
  opacity: number,
): void {
  const dot = circle(at, radius)
  context.fill(dot, sideColour(presentation, presentation.entry.side).opacity(opacity))
  context.stroke(dot, inks.fg.opacity(0.9 * opacity), 1)
}
