import { useEffect } from 'react'
import type { Route } from '../../../../core/shell/Route'
import { nav } from './nav'

/** A pushed page tells the window its name, once it knows it. */
export function useScreenLabel(route: Route, title: string | undefined): void {
  useEffect(() => {
    if (title) nav.router.remember({ title }, route)
  }, [route, title])
}
