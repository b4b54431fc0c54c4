import { createContext, type ReactNode, useContext, useLayoutEffect, useRef, useState } from 'react'
import { onSceneFrame, onSceneTick, sceneNow } from './sceneTime'

/** Where a scene's own time starts on the scene clock. */
export interface SceneTimeOrigin {
  /** The presentation's start, on its own clock. */
  readonly presentationStartMs: number
  /** What the scene clock reads when that start is drawn. */
  readonly clockStartMs: number
}

const Origin = createContext<SceneTimeOrigin | undefined>(undefined)

/** Gives every timeline beneath it the scene's own time. */
export function SceneTimeProvider(props: { origin: SceneTimeOrigin; children: ReactNode }) {
  return <Origin value={props.origin}>{props.children}</Origin>
}

/** Draws its children for the scene's date, at every frame: the interval is the least that a drawing needs. */
export function SceneTimeline(props: {
  minimumInterval?: number
  children: (timeline: { date: number }) => ReactNode
}) {
  return props.children({ date: useSceneDate() })
}

/** The date on the presentation's clock, in milliseconds. */
export function useSceneDate(): number {
  return dateAt(useSceneNow(), useContext(Origin))
}

/** What the scene clock reads, again at every frame and whenever somebody moves the clock. */
export function useSceneNow(): number {
  return useSceneReading(sceneNow)
}

/** What follows from the scene's date. The view is drawn again only when that is another value. */
export function useSceneValue<T extends string | number | boolean>(valueAt: (date: number) => T): T {
  const dateNow = useDateReading()
  return useSceneReading(() => valueAt(dateNow()))
}

/** Gives the scene's date whenever it is asked, without drawing the view again. */
export function useDateReading(): () => number {
  const origin = useContext(Origin)
  return () => dateAt(sceneNow(), origin)
}

function useSceneReading<T extends string | number | boolean>(reading: () => T): T {
  const [value, setValue] = useState(reading)
  const latest = useRef(reading)
  // Before any parent's effect, which may set the clock.
  useLayoutEffect(() => {
    latest.current = reading
  })
  useLayoutEffect(() => {
    // Read by React, so that the page deals with a failure as with any view's.
    const read = () => setValue(() => latest.current())
    const stopTicks = onSceneTick(read)
    const stopFrames = onSceneFrame(read)
    return () => {
      stopTicks()
      stopFrames()
    }
  }, [])
  return value
}

function dateAt(now: number, origin: SceneTimeOrigin | undefined): number {
  return origin ? origin.presentationStartMs + (now - origin.clockStartMs) : now
}
