import { memo, type RefObject, useEffect, useLayoutEffect, useRef } from 'react'
import { Route } from '../../../../core/shell/Route'
import { focusPage } from '../../components/shell/focusPage'
import { announce } from '../Announcer'
import { DrawnAgain } from '../DrawnAgain'
import { screenFor } from './screenFor'

interface ScreenStackProps {
  root: Route
  pushed: readonly Route[]
  /** Whether the heading has the name of the page on top. */
  isNamed: boolean
}

/**
 * The tab's screen and the pages over it. Covered ones stay mounted, so that Back finds them as they were. Only a
 * navigation draws the stack again: each screen reads the snapshot for itself.
 */
export const ScreenStack = memo(function ScreenStack({ root, pushed, isNamed }: ScreenStackProps) {
  const layers = [root, ...pushed].map((route, depth) => ({ route, key: `${depth} ${Route.key(route)}` }))
  const top = layers.at(-1)!.key
  const stack = usePlacesOf(
    layers.map(({ key }) => key),
    isNamed,
  )
  return (
    <div ref={stack}>
      {layers.map(({ route, key }) => (
        <div key={key} hidden={key !== top}>
          <DrawnAgain>{screenFor(route, key !== top)}</DrawnAgain>
        </div>
      ))}
    </div>
  )
})

/** Where a screen was left. */
interface Place {
  scrollTop: number
  focus?: HTMLElement
}

/** All layers share the window's one scrolling region; each keeps its own place in it, and its focus. */
function usePlacesOf(layers: string[], isNamed: boolean) {
  const stack = useRef<HTMLDivElement>(null)
  const places = useRef(new Map<string, Place>())
  const top = layers.at(-1)!

  useLayoutEffect(() => {
    const region = regionOf(stack)
    if (!region) return
    const place = places.current.get(top) ?? { scrollTop: 0 }
    // Nothing has scrolled at the first drawing, and asking would lay the page out once more.
    if (places.current.size > 0) region.scrollTop = place.scrollTop
    places.current.set(top, place)

    const rememberScroll = () => {
      place.scrollTop = region.scrollTop
    }
    const rememberFocus = ({ target }: FocusEvent) => {
      if (target instanceof HTMLElement && stack.current?.contains(target)) place.focus = target
    }
    region.addEventListener('scroll', rememberScroll)
    region.addEventListener('focusin', rememberFocus)
    return () => {
      region.removeEventListener('scroll', rememberScroll)
      region.removeEventListener('focusin', rememberFocus)
    }
  }, [top])

  const arrivedAt = useRef<string>(undefined)
  useEffect(() => {
    const region = regionOf(stack)
    const hasArrived = arrivedAt.current === top
    arrivedAt.current = top
    if (!region || !(isFocusLost() || (!hasArrived && isOnTheWay()))) return
    const { focus } = places.current.get(top) ?? {}
    // It may have gone while another screen lay over it.
    if (focus?.isConnected) {
      focus.focus({ preventScroll: true })
      return sayPage(region)
    }
    if (isNamed) focusPage(region)
    // A screen reader would say a heading without its name, and not say it again.
    else if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
  }, [top, isNamed])

  useLayoutEffect(() => {
    for (const key of places.current.keys()) if (!layers.includes(key)) places.current.delete(key)
  })
  return stack
}

function regionOf(stack: RefObject<HTMLElement | null>): HTMLElement | null | undefined {
  return stack.current?.closest('main')
}

/**
 * Screen readers pass over what gets the focus where their last place has gone, as the heading of the page that was
 * left. What is said right with the focus they pass over, too.
 */
function sayPage(region: HTMLElement): () => void {
  const timer = setTimeout(() => announce(region.querySelector('h1')?.textContent ?? ''), 100)
  return () => clearTimeout(timer)
}

/** Whether what has the focus is what led here: a tab, or Back. */
function isOnTheWay(): boolean {
  return document.activeElement?.closest('nav, header button') != null
}

/** Whether nothing on a page has the focus, or what had it can't any longer: it lies in a covered screen or is disabled. */
function isFocusLost(): boolean {
  return document.activeElement?.matches('body, main, h1, [hidden] *, :disabled') !== false
}
