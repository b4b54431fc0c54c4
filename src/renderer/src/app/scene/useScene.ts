import { type RefObject, useEffect, useReducer, useRef, useState } from 'react'
import { sceneNow } from '../../scenes/kit/time/sceneTime'
import { isStill } from '../../theme/preferences'
import { api, bridge, send } from '../bridge'
import { BarSceneSequence, type BarSceneView } from './BarSceneSequence'
import { PaintWait } from './PaintWait'
import { picturesReady } from './picturesReady'

/** The scene that the main process has the page play, and whether it may be seen: its pictures come first. */
export function useScene(root: RefObject<HTMLElement | null>) {
  const [view, setView] = useState<BarSceneView>()
  const [isShown, setShown] = useState(false)
  const [drawing, drawAgain] = useReducer((count: number) => count + 1, 0)
  const [paint] = useState(() => new PaintWait())
  const sequence = useRef<BarSceneSequence>(undefined)

  useEffect(() => {
    const own = new BarSceneSequence({
      closed: (cycle) => api.bar.sceneClosed(cycle),
      started: (cycle, presentationId) => api.bar.sceneStarted(cycle, presentationId),
      painted() {
        // What is to be painted may be drawn already.
        drawAgain()
        return paint.next()
      },
      now: sceneNow,
      closeMs: () => (isStill() ? 0 : closeMs),
      after(ms, run) {
        const timer = setTimeout(run, ms)
        return () => clearTimeout(timer)
      },
      onChange: setView,
    })
    sequence.current = own
    const stop = bridge()?.onBarScene((message) => own.receive(message))
    if (stop) send(api.bar.sceneReady(generation()))
    return () => {
      stop?.()
      own.dispose()
    }
  }, [paint])

  const isDrawn = view !== undefined
  useEffect(() => {
    if (!isDrawn) return
    let isGone = false
    picturesReady(root.current!).then(() => {
      if (!isGone) setShown(true)
    })
    return () => {
      isGone = true
      setShown(false)
    }
  }, [isDrawn, root])

  // biome-ignore lint/correctness/useExhaustiveDependencies: after every drawing of the view.
  useEffect(() => {
    if (!isDrawn || isShown) paint.drawn()
  }, [view, isShown, drawing, paint])

  return { view, isShown, closeTransitionEnded: () => sequence.current?.closeTransitionEnded() }
}

/** As long as the shape's transition in the style sheet. */
const closeMs = 200

/** Which of the scene windows that the main process has opened this one is. */
function generation(): number {
  return Number(new URLSearchParams(location.search).get('generation') ?? 0)
}
