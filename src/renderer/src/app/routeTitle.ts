import { Route } from '../../../core/shell/Route'
import { ShellCopy } from '../components/ShellCopy'
import { nav } from './navigation'

const unnamed = { competition: 'Competition', team: 'Team', player: 'Player', event: 'Match' } as const

/** The page's heading: a pushed screen's own name once it has reported one. */
export function routeTitle(route: Route): string {
  if (Route.isTab(route) || route.kind === 'settings') return ShellCopy.sections[route.kind]
  return nav.router.screenLabels.get(Route.key(route))?.title ?? unnamed[route.kind]
}
