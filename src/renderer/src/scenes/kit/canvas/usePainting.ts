import { useLayoutEffect, useRef, useState } from 'react'
import { onScenePaint, sceneReading } from '../time/sceneTime'

/**
 * Paints whenever the view is drawn and whenever the scene clock is read, which is cheaper than drawing the view
 * again: once at each reading.
 */
export function usePainting(paint: () => void): void {
  const latest = useRef(paint)
  const paintedAt = useRef<number>(undefined)
  const [, fail] = useState<never>()

  useLayoutEffect(() => {
    latest.current = paint
    paintedAt.current = sceneReading()
    paint()
  })
  useLayoutEffect(
    () =>
      onScenePaint(() => {
        if (paintedAt.current === sceneReading()) return
        try {
          latest.current()
        } catch (error) {
          // So that the page deals with it as with any view that fails.
          fail(() => {
            throw error
          })
        }
      }),
    [],
  )
}
