import { CanvasTarget } from '../kit/canvas/CanvasTarget'
import { LayerPool } from '../kit/canvas/LayerPool'
import { SceneContext } from '../kit/SceneContext'
import { type Mark, RecordingCanvas } from './RecordingSurface'

/** What a drawing paints, in points: `drawn((context) => stage.draw(context, size, presentation, date))`. */
export function drawn(draw: (context: SceneContext) => void): Mark[] {
  const surface = new RecordingCanvas(480, 88).getContext()
  draw(new SceneContext(new CanvasTarget(surface, 1, new LayerPool(480, 88))))
  return surface.marks
}
