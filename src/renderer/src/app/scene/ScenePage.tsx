import { useCallback, useEffect, useRef } from 'react'
import { SceneImageURL } from '../../scenes/kit/layout/SceneImageURL'
import { loadSceneFaces } from '../../scenes/kit/text/sceneFonts'
import { useBarMatch } from '../bar/useBarMatch'
import { imageURL } from '../snapshot/rebuild'
import { useSnapshot } from '../snapshot/useSnapshot'
import { useLastKnown } from '../useLastKnown'
import { SceneShape } from './SceneShape'
import { useScene } from './useScene'
import '../../theme/board.css'

/** The window that lies over the score bar and is empty but for the scenes. The bar's own page speaks for them. */
export function ScenePage() {
  const root = useRef<HTMLDivElement>(null)
  const { view, isShown, closeTransitionEnded } = useScene(root)
  // The row stays as it was when the bar's match goes under a scene.
  const match = useLastKnown(useBarMatch(view !== undefined))
  const base = useSnapshot(({ build }) => build.serverBaseURL)
  const addressOf = useCallback((path: string) => imageURL(base, path), [base])

  useEffect(() => {
    void loadSceneFaces()
  }, [])

  return (
    <div ref={root} aria-hidden inert style={{ visibility: isShown ? undefined : 'hidden' }}>
      <SceneImageURL value={addressOf}>
        {view && <SceneShape match={match} scene={view} onCloseEnd={closeTransitionEnded} />}
      </SceneImageURL>
    </div>
  )
}
