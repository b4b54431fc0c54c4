import type { ReactNode } from 'react'
import type { Route } from '../../../core/shell/Route'
import { PlaceholderScreen } from './PlaceholderScreen'

/** The screen of a route. A covered screen is still there, but goes quiet. */
export function screenFor(_route: Route, _covered: boolean): ReactNode {
  return <PlaceholderScreen />
}
