import { useLayoutEffect } from 'react'
import type { Route } from '../../../../core/shell/Route'
import { nav } from './nav'

/** A pushed page tells the window its name, once it knows it; an empty one if its read failed before that. */
export function useScreenLabel(route: Route, title: string | undefined, error?: string): void {
  const hasFailed = error !== undefined
  // Before the page is painted: its name comes with it, not after it.
  useLayoutEffect(() => {
    if (title || hasFailed) nav.router.remember({ title: title ?? '' }, route)
  }, [route, title, hasFailed])
}
