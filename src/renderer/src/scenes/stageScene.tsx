import type { ReactNode } from 'react'
import type { PresentationEntry } from '../../../core/animations/PresentationEntry'
import type { ScenePresentation } from '../../../core/animations/ScenePresentation'
import type { CGSize } from './kit/CGRect'
import { StageCanvas } from './kit/canvas/StageCanvas'
import { SceneLayout } from './kit/layout/SceneLayout'
import { SceneLayoutMetrics } from './kit/layout/SceneLayoutMetrics'
import type { SceneContext } from './kit/SceneContext'
import type { SceneStage } from './kit/SceneStage'
import { type SceneTiming, sceneBeat } from './kit/time/SceneBeat'
import { SceneTimeline, useSceneValue } from './kit/time/SceneTimeline'
import type { Scene } from './Scene'

/** What a scene with one drawing beside the words is made of. */
export interface StageDrawing {
  /** Names the stage in the page's tree. */
  readonly name: string
  /** Draws the motion at a time from 0 to 1, in a box of that size. */
  readonly draw: (context: SceneContext, size: CGSize, t: number, presentation: ScenePresentation) => void
  readonly timing?: SceneTiming
  /** A line of the pack's own under the word. */
  readonly line?: (entry: PresentationEntry) => string | undefined
  /** Elements of the page that lie over the drawing, such as a `Layer`. */
  readonly over?: (t: number, presentation: ScenePresentation) => ReactNode
}

/** A scene as nearly every pack writes it: its drawing alone. */
export function stageScene(drawing: StageDrawing): Scene {
  const { name, draw, timing = sceneBeat } = drawing
  const stage: SceneStage = {
    name,
    size: (region) => SceneLayoutMetrics.stageSize(region, stageWidth),
    draw: (context, size, presentation, date) =>
      draw(context, size, timing(presentation, date).t, presentation),
  }
  return {
    // biome-ignore lint/correctness/noComponentHookFactories: made once, when the pack loads.
    View: ({ presentation }) => <StageRow drawing={drawing} stage={stage} presentation={presentation} />,
    stages: [stage],
  }
}

const stageWidth = SceneLayoutMetrics.maxStageWidth

function StageRow(props: { drawing: StageDrawing; stage: SceneStage; presentation: ScenePresentation }) {
  const { drawing, stage, presentation } = props
  const { timing = sceneBeat, line, over } = drawing
  // The row itself stands still once it has faded in; only the canvas goes on.
  const opacity = useSceneValue((date) => timing(presentation, date).opacity)
  return (
    <SceneLayout
      presentation={presentation}
      opacity={opacity}
      stageWidth={stageWidth}
      line={line?.(presentation.entry)}
    >
      <StageCanvas stage={stage} presentation={presentation} />
      {over && (
        <SceneTimeline>{({ date }) => over(timing(presentation, date).t, presentation)}</SceneTimeline>
      )}
    </SceneLayout>
  )
}
