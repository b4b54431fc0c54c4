import { type RefObject, useLayoutEffect, useState } from 'react'
import { flushSync } from 'react-dom'
import type { CGSize } from '../CGRect'

/** An element's size as it is laid out, whatever transforms it stands under. Unknown until it is first laid out. */
export function useLayoutSize(element: RefObject<HTMLElement | null>): CGSize | undefined {
  const [size, setSize] = useState<CGSize>()

  useLayoutEffect(
    () =>
      followSize(element.current!, ({ width, height }) =>
        setSize((known) => (known?.width === width && known.height === height ? known : { width, height })),
      ),
    [element],
  )

  return size
}

/** Calls `update` with the element's size now and whenever it changes, until the function given back is called. */
export function followSize(element: HTMLElement, update: (size: CGSize) => void): () => void {
  update(layoutSize(element))
  if (typeof ResizeObserver === 'undefined') return () => {}
  const observer = new ResizeObserver((entries) => {
    // Drawn before the frame with the new size is painted.
    flushSync(() => update(entries.at(-1)!.contentRect))
  })
  observer.observe(element)
  return () => observer.disconnect()
}

function layoutSize(element: HTMLElement): CGSize {
  const { width, height } = getComputedStyle(element)
  return { width: Number.parseFloat(width) || 0, height: Number.parseFloat(height) || 0 }
}
