/*
 * Draws one view of the scene window: the plate's row if there is a match, and the scene once the
 * view has a start time. Phase, corner and sizes go to the style sheet as data attributes and
 * custom properties, and the end of a size transition is reported back so that the sequence can
 * finish a close. The scene is keyed by its entry id, so another entry mounts anew while a refresh
 * of the same one plays on.
 */
import type { CSSProperties } from 'react'
import type { PlateMatch } from '../../components/plate/PlateMatch'
import { widestScore } from '../../components/plate/plateWords'
import { ScorePlate } from '../../components/plate/ScorePlate'
import { barLayoutStyle } from '../bar/useBarScale'
import type { BarSceneView } from './BarSceneSequence'
import { SafeScene } from './SafeScene'
import styles from './SceneShape.module.css'

/** The bar's plate as it grows over the bar, with the scene sliding out from under its row. */
export function SceneShape(props: { match?: PlateMatch; scene: BarSceneView; onCloseEnd: () => void }) {
  const { match, scene, onCloseEnd } = props
  const { phase, corner, inset = 0, size, rest, presentation, startedAtMs } = scene
  const { entry, recipe, variant } = presentation
  // The inset counts at rest and while closing. An open shape has 0, whatever the view says.
  const sizes = {
    ...barLayoutStyle(rest),
    '--scene-width': `${size.width}px`,
    '--scene-height': `${size.height}px`,
    '--scene-inset': `${phase === 'open' ? 0 : inset}px`,
  } as CSSProperties
  return (
    <div
      className={`ty-scorebar ${styles.shape}`}
      style={sizes}
      data-scene={phase}
      data-corner={corner}
      data-digits={match && widestScore(match)}
      onTransitionEnd={({ target, currentTarget, propertyName }) => {
        // Transition ends bubble, so those from inside the scene are left out. Width and height
        // may both report, and so does opening; the sequence acts only while it is closing.
        if (target === currentTarget && ['width', 'height'].includes(propertyName)) onCloseEnd()
      }}
    >
      <div
        className={styles.region}
        data-entry={entry.id}
        data-kind={entry.key.kind}
        data-recipe={recipe.id}
        data-variant={variant}
        data-started={startedAtMs !== undefined}
      >
        {startedAtMs !== undefined && (
          <SafeScene key={entry.id} presentation={presentation} startedAtMs={startedAtMs} />
        )}
      </div>
      {match && (
        <div className={styles.row}>
          <ScorePlate size="bar" {...match} />
        </div>
      )}
    </div>
  )
}
