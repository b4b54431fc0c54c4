import { useSyncExternalStore } from 'react'

export type ColorScheme = 'light' | 'dark'

const queries = {
  dark: '(prefers-color-scheme: dark)',
  /** A contrast theme of the system sets the colours. */
  forcedColours: '(forced-colors: active)',
  reducedMotion: '(prefers-reduced-motion: reduce)',
}

/** What the system tells the page about how it wants to be drawn. */
export const prefers = {
  dark: () => matches(queries.dark),
  forcedColours: () => matches(queries.forcedColours),
  reducedMotion: () => matches(queries.reducedMotion),
}

/** The scheme to draw in: the forced one, else the page's own mark, else the system's. */
export function useColorScheme(forced?: ColorScheme): { scheme: ColorScheme; forcedColours: boolean } {
  const scheme = useSyncExternalStore(onChange, () => forced ?? markedScheme() ?? systemScheme())
  const forcedColours = useSyncExternalStore(onChange, prefers.forcedColours)
  return { scheme, forcedColours }
}

/** Nothing should move: the page's own reading says so, or the main process has marked it. */
export function isStill(): boolean {
  return prefers.reducedMotion() || document.documentElement.dataset.motion === 'reduced'
}

/** `isStill`, for views that are drawn another way then. */
export const useReducedMotion = (): boolean => useSyncExternalStore(onChange, isStill)

function markedScheme(): ColorScheme | undefined {
  const mark = document.documentElement.dataset.theme
  return mark === 'light' || mark === 'dark' ? mark : undefined
}

function systemScheme(): ColorScheme {
  return prefers.dark() ? 'dark' : 'light'
}

function matches(query: string): boolean {
  return globalThis.matchMedia?.(query).matches ?? false
}

function onChange(listener: () => void): () => void {
  const media = Object.values(queries).map((query) => matchMedia(query))
  const marks = new MutationObserver(listener)
  for (const query of media) query.addEventListener('change', listener)
  marks.observe(document.documentElement, { attributeFilter: ['data-theme', 'data-motion'] })
  return () => {
    for (const query of media) query.removeEventListener('change', listener)
    marks.disconnect()
  }
}
