import type { Route } from '../core/shell/Route'

/** One scroll request for the Following tab. */
export type NavigationFocus =
  | { kind: 'weekTop' }
  | { kind: 'recent' }
  /** My Week scrolled to an instant. */
  | { kind: 'week'; time?: number }

/** Tells the main window where to go. */
export interface Navigation {
  /** "show" selects a tab or replaces the stack of screens; "push" puts the route over what shows. */
  how: 'show' | 'push'
  route: Route
  focus?: NavigationFocus
}
