import type { ScenePresentation } from '../../../core/animations/ScenePresentation'
import { SceneHost } from '../scenes/SceneHost'

/** A scene on the gallery's page. */
export interface ShownScene {
  readonly presentation: ScenePresentation
  /** Seconds into the scene, as the caption gives them. */
  readonly offset: number
  /** In pixels. */
  readonly height: number
  readonly width?: number
}

/** The scene as the score bar's window shows it, begun when the scene clock read `clockStartMs`. */
export function SceneBox({ shown, clockStartMs = 0 }: { shown: ShownScene; clockStartMs?: number }) {
  const { presentation, offset, width = 480, height } = shown
  const { entry, recipe, variant } = presentation
  return (
    <div data-testid="scene-box" style={{ width, height, overflow: 'hidden' }}>
      <SceneHost
        key={[entry.id, recipe.id, variant, clockStartMs].join('|')}
        presentation={presentation}
        startedAtMs={clockStartMs}
      />
      <span hidden data-offset={offset} />
    </div>
  )
}
