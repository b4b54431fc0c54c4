/*
 * Shows one scene and steers the scene clock it is drawn by: held at a fixed reading for a still,
 * or left to run when the query is live. The layout effect sets the clock first and then records a
 * start time, and until that is there nothing is drawn. The handlers given to installSceneReview
 * can swap in another scene at a given moment or begin a live one anew. Cleanup removes them and
 * resets the clock.
 */
import { type CSSProperties, useLayoutEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { loadSceneFaces } from '../scenes/kit/text/sceneFonts'
import { sceneNow, setSceneClock } from '../scenes/kit/time/sceneTime'
import { portedScene } from '../scenes/sceneRegistry'
import { previewPresentation, sceneDuration } from './previewPresentation'
import { installSceneReview } from './review/installSceneReview'
import { SceneBox, type ShownScene } from './SceneBox'
import type { SceneQuery } from './sceneQuery'
import '../theme/board.css'

/** One scene at a chosen second, or playing. A program may drive the page through its window's `tallyfinSceneReview`. */
export function SceneGallery({ query }: { query: SceneQuery }) {
  const { live, recipeId } = query
  const [shown, setShown] = useState(() => sampleOf(query))
  /** When the scene began to play. Nothing is drawn before the clock is set. */
  const [startedAtMs, setStartedAtMs] = useState<number>()
  // The installed handlers outlive the render that made them and would see an old `shown`, so they
  // read the scene from this ref.
  const latest = useRef(shown)

  useLayoutEffect(() => {
    void loadSceneFaces()
    // The query counts in seconds and the clock in milliseconds: an offset of 2.5 holds the clock
    // at 2500, and with a start of 0 that is also the time elapsed.
    if (!live) setSceneClock(() => query.offset * 1000)
    setStartedAtMs(live ? sceneNow() : 0)
    const remove = installSceneReview({
      shown: () => latest.current,
      pin(scene, elapsedMs) {
        latest.current = scene
        // The new scene is in the page before `pin` returns, so the caller can look at it straight
        // away.
        flushSync(() => {
          setSceneClock(() => elapsedMs)
          setShown(scene)
          setStartedAtMs(0)
        })
      },
      restart() {
        if (!live) return
        flushSync(() => {
          // The clock comes before the start time, which must be read from the same clock that the
          // scene will be measured by.
          setSceneClock()
          setStartedAtMs(sceneNow())
        })
      },
    })
    return () => {
      remove()
      setSceneClock()
    }
  }, [query, live])

  // Zero is a real start time, used for every still, so the test is for undefined.
  if (startedAtMs === undefined) return null
  return (
    <main data-testid="scene-gallery" style={pageStyle}>
      {shown ? (
        <>
          <SceneBox shown={shown} clockStartMs={startedAtMs} />
          <p style={captionStyle}>{captionOf(shown)}</p>
        </>
      ) : (
        <p style={{ margin: 0, color: '#fff' }}>No recipe has the id {recipeId}.</p>
      )}
    </main>
  )
}

function sampleOf(query: SceneQuery): ShownScene | undefined {
  const presentation = previewPresentation(query)
  const { offset, width, height } = query
  return presentation && { presentation, offset, width, height }
}

function captionOf({ presentation, offset }: ShownScene): string {
  const { recipe, variant } = presentation
  const caption = `${recipe.id} · ${variant} · ${offset} s of ${sceneDuration(presentation)} s`
  return portedScene(recipe.id) ? caption : `${caption} · not ported yet: the neutral scene stands in`
}

const pageStyle: CSSProperties = {
  boxSizing: 'border-box',
  minHeight: '100vh',
  padding: 16,
  background: '#1e1e1e',
}

const captionStyle: CSSProperties = {
  margin: '8px 0 0',
  color: '#a39f97',
  font: '12px system-ui, sans-serif',
}
