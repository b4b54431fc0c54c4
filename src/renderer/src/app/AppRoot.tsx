import type { Route } from '../../../core/shell/Route'
import { AppShell } from '../components/AppShell'
import { nav, searchBrowse, useNavigation } from './navigation'
import { routeTitle } from './routeTitle'
import { ScreenStack } from './ScreenStack'

/** The main window's page: its frame around the tab and the pages pushed over it. */
export function AppRoot() {
  useNavigation()
  const root: Route = nav.section === 'settings' ? { kind: 'settings' } : nav.router.tab
  const top = nav.stack.at(-1) ?? root
  return (
    <AppShell
      selected={nav.section}
      onNavigate={(section) => nav.select(section)}
      canGoBack={nav.canGoBack}
      onBack={nav.back}
      title={routeTitle(top)}
      wide={top.kind === 'browse' || top.kind === 'competitions'}
      search={nav.router.browse.query}
      onSearchChange={searchBrowse}
    >
      <ScreenStack root={root} pushed={nav.stack} />
    </AppShell>
  )
}
