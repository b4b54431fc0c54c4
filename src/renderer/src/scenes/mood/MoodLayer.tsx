import type { CSSProperties } from 'react'
import type { ScenePresentation } from '../../../../core/animations/ScenePresentation'
import { SceneCanvas } from '../kit/canvas/SceneCanvas'
import { drawMood } from './drawMood'

/** Lies over a scene and takes its mood from the presentation. Most scenes are neutral and have none. */
export function MoodLayer({ presentation }: { presentation: ScenePresentation }) {
  if (presentation.mood === 'neutral') return null
  return (
    <div aria-hidden style={layerStyle}>
      <SceneCanvas
        stage="kit:mood"
        // The scene's frame cuts off what falls past its edges.
        margin={0}
        draw={(context, size, date) => drawMood(context, size, presentation, date)}
      />
    </div>
  )
}

const layerStyle: CSSProperties = { position: 'absolute', inset: 0, pointerEvents: 'none' }
