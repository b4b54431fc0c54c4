import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { CGRect, type CGSize } from '../../kit/CGRect'
import type { SceneContext } from '../../kit/SceneContext'
import type { Scene } from '../../Scene'
import { type StageDrawing, stageScene } from '../../stageScene'

/** What stops, moves or decides a match off the pitch, drawn on the family's field. */
export function interruptionScene(
  drawing: Omit<StageDrawing, 'draw'> & {
    readonly draw: (context: SceneContext, field: CGRect, t: number, presentation: ScenePresentation) => void
  },
): Scene {
  return stageScene({
    ...drawing,
    draw(context, size, t, presentation) {
      const field = fieldIn(size)
      if (!field.isEmpty) drawing.draw(context, field, t, presentation)
    },
  })
}

/** In the middle of the stage, and never so high that it no longer reads as a pitch. */
function fieldIn(size: CGSize): CGRect {
  const width = Math.max(0, size.width - 12)
  const height = Math.max(0, Math.min(size.height - 16, 0.62 * width))
  return new CGRect((size.width - width) / 2, (size.height - height) / 2, width, height)
}
