import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { SceneLayout } from '../kit/layout/SceneLayout'
import { SceneClock } from '../kit/time/SceneClock'
import { useSceneValue } from '../kit/time/SceneTimeline'
import type { Scene } from '../Scene'

/** The words alone. Plays whatever has no drawing of its own, and whatever may not be told. */
export const NeutralUpdateScene: Scene = { View: NeutralNotchScene, stages: [] }

export function NeutralNotchScene({ presentation }: { presentation: ScenePresentation }) {
  const isStill = presentation.variant === 'reducedMotion'
  const opacity = useSceneValue((date) => (isStill ? SceneClock.of(presentation).progress(date) : 1))
  return <SceneLayout presentation={presentation} opacity={opacity} />
}
