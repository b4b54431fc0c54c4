import { useLayoutEffect } from 'react'
import { barLayoutVars, restFromWindow, type Size } from '../../../../shared/barSizes'

/** Draws the bar as large as its window, from before the first paint on. */
export function useBarScale(): void {
  useLayoutEffect(() => {
    const { style } = document.documentElement
    const resize = () => {
      const rest = restFromWindow(innerWidth, innerHeight)
      if (!rest) return
      for (const [name, value] of Object.entries(barLayoutStyle(rest))) style.setProperty(name, value)
    }
    resize()
    addEventListener('resize', resize)
    return () => removeEventListener('resize', resize)
  }, [])
}

/** What the bar's plate is laid out by, for the element it stands in. */
export function barLayoutStyle(rest: Size): Record<`--bar-${string}`, string> {
  const { restWidth, restHeight, zoom, layoutWidth, layoutHeight } = barLayoutVars(rest)
  return {
    '--bar-width': `${restWidth}px`,
    '--bar-height': `${restHeight}px`,
    '--bar-zoom': String(zoom),
    '--bar-layout-width': `${layoutWidth}px`,
    '--bar-layout-height': `${layoutHeight}px`,
  }
}
