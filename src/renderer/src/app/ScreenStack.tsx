import { useLayoutEffect, useRef } from 'react'
import { Route } from '../../../core/shell/Route'
import { screenFor } from './screenFor'

/** The tab's screen and the pages over it. Covered ones stay mounted, so that Back finds them as they were. */
export function ScreenStack({ root, pushed }: { root: Route; pushed: readonly Route[] }) {
  const layers = [root, ...pushed].map((route, depth) => ({ route, key: `${depth} ${Route.key(route)}` }))
  const top = layers.at(-1)!.key
  const stack = useScrollOf(layers.map(({ key }) => key))
  return (
    <div ref={stack}>
      {layers.map(({ route, key }) => (
        <div key={key} hidden={key !== top}>
          {screenFor(route, key !== top)}
        </div>
      ))}
    </div>
  )
}

/** All layers share the window's one scrolling region; each keeps its own place in it. */
function useScrollOf(layers: string[]) {
  const stack = useRef<HTMLDivElement>(null)
  const places = useRef(new Map<string, number>())
  const top = layers.at(-1)!

  useLayoutEffect(() => {
    const region = stack.current?.closest('main')
    if (!region) return
    // Nothing has scrolled at the first drawing, and asking would lay the page out once more.
    if (places.current.size > 0) region.scrollTop = places.current.get(top) ?? 0
    const remember = () => places.current.set(top, region.scrollTop)
    region.addEventListener('scroll', remember)
    return () => region.removeEventListener('scroll', remember)
  }, [top])

  useLayoutEffect(() => {
    for (const key of places.current.keys()) if (!layers.includes(key)) places.current.delete(key)
  })
  return stack
}
