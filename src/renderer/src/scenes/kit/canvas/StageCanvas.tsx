import type { CSSProperties } from 'react'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import type { SceneStage } from '../SceneStage'
import { SceneCanvas } from './SceneCanvas'

/** One stage of a scene, at the scene's own date unless it is given another. */
export function StageCanvas(props: {
  stage: SceneStage
  presentation: ScenePresentation
  date?: number
  style?: CSSProperties
}) {
  const { stage, presentation, date, style } = props
  return (
    <SceneCanvas
      stage={stage.name}
      style={style}
      draw={(context, size, now) => stage.draw(context, size, presentation, date ?? now)}
    />
  )
}
