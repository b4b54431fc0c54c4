import type { CSSProperties, ReactNode } from 'react'
import type { ScenePresentation } from '../../../../../core/animations/ScenePresentation'
import { SceneCopy } from './SceneCopy'
import { SceneLayoutMetrics } from './SceneLayoutMetrics'
import { SceneWords } from './SceneWords'

const { padding, gap, maxStageWidth, stageInset } = SceneLayoutMetrics

/**
 * A scene's row: its stage, and its words on the side of the team that they are about. What is given as children
 * fills the stage; without a stage width there is none.
 */
export function SceneLayout(props: {
  presentation: ScenePresentation
  /** How far a pack has faded its stage in. The words follow only in a still scene. */
  opacity?: number
  stageWidth?: number
  /** Takes the place of the line that follows from the moment. */
  line?: string
  children?: ReactNode
}) {
  const { presentation, opacity = 1, stageWidth = 0, line, children } = props
  const { team } = SceneWords.make(presentation, line)
  const copyOpacity = presentation.variant === 'reducedMotion' ? opacity : 1
  return (
    <div style={{ ...rowStyle, ...rowOf[team ?? 'none'] }}>
      {stageWidth > 0 && (
        <div style={{ ...stageStyle, width: Math.min(stageWidth, maxStageWidth), opacity }}>{children}</div>
      )}
      <div style={{ ...copyStyle, ...copyOf[team ?? 'none'], opacity: copyOpacity }}>
        <SceneCopy presentation={presentation} line={line} />
      </div>
    </div>
  )
}

const rowStyle: CSSProperties = {
  boxSizing: 'border-box',
  display: 'flex',
  alignItems: 'center',
  gap,
  width: '100%',
  height: '100%',
  padding: `0 ${padding}px`,
}

/** The stage comes first in the row, which runs from the right for the home side. */
const rowOf = {
  home: { flexDirection: 'row-reverse' },
  away: { flexDirection: 'row' },
  none: { justifyContent: 'center' },
} satisfies Record<string, CSSProperties>

const stageStyle: CSSProperties = {
  position: 'relative',
  flex: 'none',
  height: `calc(100% - ${stageInset}px)`,
  overflow: 'hidden',
}

/** As high as the row, so that its own size doesn't follow from the words that are fitted into it. */
const copyStyle: CSSProperties = { display: 'flex', alignSelf: 'stretch', alignItems: 'center', minWidth: 0 }

/** Beside a block the words take all the room and stand at its outer end. */
const copyOf = {
  home: { flex: '1 1 0' },
  away: { flex: '1 1 0', justifyContent: 'flex-end' },
  none: {},
} satisfies Record<string, CSSProperties>
