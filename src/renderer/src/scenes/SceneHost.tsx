import type { ScenePresentation } from '../../../core/animations/ScenePresentation'
import { SceneFrame } from './frame/SceneFrame'
import { SceneTimeProvider } from './kit/time/SceneTimeline'
import type { Scene } from './Scene'
import { sceneFor } from './sceneRegistry'

/** Plays a presentation from its start, whatever the main process's clock reads, in the box that holds it. */
export function SceneHost(props: {
  presentation: ScenePresentation
  /** What the scene clock read when the scene opened. */
  startedAtMs: number
  /** In place of the presentation's own. */
  scene?: Scene
}) {
  const { presentation, startedAtMs, scene = sceneFor(presentation) } = props
  const { View } = scene
  return (
    <SceneTimeProvider origin={{ presentationStartMs: presentation.startedAt, clockStartMs: startedAtMs }}>
      <SceneFrame presentation={presentation}>
        <View presentation={presentation} />
      </SceneFrame>
    </SceneTimeProvider>
  )
}
