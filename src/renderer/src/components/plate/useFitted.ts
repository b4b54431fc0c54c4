import { type RefObject, useLayoutEffect } from 'react'

/** Draws an element smaller while it is wider than the one it stands in, down to `smallest` of its size. */
export function useFitted(element: RefObject<HTMLElement | null>, isOn: boolean, smallest = 0): void {
  useLayoutEffect(() => {
    // Measuring costs a layout, and a page may show a hundred plates.
    if (!isOn) return
    const content = element.current!
    const holder = content.parentElement!
    const measure = () => {
      const [room, width] = [holder.clientWidth, content.offsetWidth]
      content.style.scale = width > room ? `${Math.max(smallest, room / width)}` : ''
    }
    measure()
    // Another text, its face once that has loaded, and what stands beside it.
    const observer = new ResizeObserver(measure)
    observer.observe(content)
    observer.observe(holder)
    return () => {
      observer.disconnect()
      content.style.scale = ''
    }
  }, [element, isOn, smallest])
}
