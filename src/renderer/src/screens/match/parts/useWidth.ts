/*
 * Measures an element when it is attached and again whenever it is resized.
 */
import { type RefCallback, useCallback, useState } from 'react'

/** An element's width in pixels, 0 until it is measured. */
export function useWidth(): [measured: RefCallback<HTMLElement>, width: number] {
  const [width, setWidth] = useState(0)
  // The empty dependency list keeps one callback, so React doesn't detach and observe the element
  // anew on each drawing.
  const measured = useCallback((element: HTMLElement | null) => {
    if (!element) return
    const measure = () => setWidth(element.clientWidth)
    measure()
    // Without an observer the first measurement stands.
    if (typeof ResizeObserver === 'undefined') return
    const observer = new ResizeObserver(measure)
    observer.observe(element)
    return () => observer.disconnect()
  }, [])
  return [measured, width]
}
