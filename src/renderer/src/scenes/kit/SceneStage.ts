import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import type { CGSize } from './CGRect'
import type { SceneContext } from './SceneContext'

/** One drawing of a scene, the same at every replay: it follows from the presentation and the date alone. */
export interface SceneStage {
  readonly name: string
  /** The stage's box in a scene region of that size. */
  size(region: CGSize): CGSize
  /** The date is in milliseconds on the presentation's clock. */
  draw(context: SceneContext, size: CGSize, presentation: ScenePresentation, date: number): void
}
