import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { CGRect } from '../kit/CGRect'
import { DrawingSheet } from '../kit/DrawingSheet'
import type { SceneContext } from '../kit/SceneContext'
import { sceneBeatOnce } from '../kit/time/SceneBeat'
import type { Scene } from '../Scene'
import { type StageDrawing, stageScene } from '../stageScene'

/** A scene of a team sport, drawn in the points of its stage. What only adds to an earlier one stands at once. */
export function teamScene(drawing: Omit<StageDrawing, 'timing'>): Scene {
  return stageScene({ ...drawing, timing: sceneBeatOnce })
}

/** The same, laid out on the sheet of 160 × 86 units. Where that would be too small to read, nothing is drawn. */
export function boxScene(
  drawing: Omit<StageDrawing, 'timing' | 'draw'> & {
    readonly draw: (
      context: SceneContext,
      box: DrawingSheet,
      t: number,
      presentation: ScenePresentation,
    ) => void
  },
): Scene {
  return teamScene({
    ...drawing,
    draw(context, size, t, presentation) {
      const box = new DrawingSheet(new CGRect(0, 0, size.width, size.height), 160, 86)
      if (box.unit > smallestUnit) drawing.draw(context, box, t, presentation)
    },
  })
}

const smallestUnit = 0.2
