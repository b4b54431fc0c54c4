/*
 * Draws the main window from two sources: `nav` says which section and pages are open, and the
 * newest snapshot supplies the title, the first-run flag and the favourites. The topmost route
 * decides title, page key and width, while the stack gets the root and the pushed routes apart.
 * During the first run, onboarding takes the stack's place, and title and banners are withheld.
 */
import { useEffect } from 'react'
import { sameValue } from '../../../core/base/values'
import { Route } from '../../../core/shell/Route'
import type { AppSnapshot } from '../../../shared/AppSnapshot'
import { AppShell } from '../components/shell/AppShell'
import { Announcer } from './Announcer'
import { Banners } from './banners/Banners'
import { listenForNavigation, nav, searchBrowse, useNavigation } from './navigation/nav'
import { OnDemand } from './navigation/OnDemand'
import { isTitleSettled, routeTitle } from './navigation/routeTitle'
import { ScreenStack } from './navigation/ScreenStack'
import { screens } from './navigation/screenFor'
import { appStateOf } from './snapshot/rebuild'
import { useSnapshot } from './snapshot/useSnapshot'

/**
 * Made once outside the component, so every drawing hands on the same object.
 */
const settings: Route = { kind: 'settings' }

/** The main window's page: its frame around the tab and the pages pushed over it. */
export function AppRoot() {
  useNavigation()
  useFavouritesInBrowse()
  useEffect(listenForNavigation, [])

  const isFirstRun = useSnapshot(({ onboarding }) => onboarding.isActive)
  // With nothing pushed, this root is also the top. In the settings section it stands in for the
  // router's tab.
  const root = nav.section === 'settings' ? settings : nav.router.tab
  const top = nav.stack.at(-1) ?? root
  const title = useSnapshot((snapshot) => routeTitle(top, snapshot))
  const isNamed = useSnapshot((snapshot) => isTitleSettled(top, snapshot))
  return (
    <AppShell
      selected={nav.section}
      onNavigate={(section) => nav.select(section)}
      canGoBack={nav.canGoBack}
      onBack={nav.back}
      title={isFirstRun ? undefined : title}
      page={Route.key(top)}
      bare={isFirstRun}
      wide={top.kind === 'browse' || top.kind === 'competitions'}
      search={nav.router.browse.query}
      onSearchChange={searchBrowse}
      banner={!isFirstRun && <Banners />}
    >
      {isFirstRun ? (
        <OnDemand load={screens.onboarding} props={{}} />
      ) : (
        <ScreenStack root={root} pushed={nav.stack} isNamed={isNamed} />
      )}
      <OnDemand load={screens.feedback} props={{}} isExtra />
      <Announcer />
    </AppShell>
  )
}

/** Until the person picks a sport in Browse, it shows their first favourite that the service has. */
function useFavouritesInBrowse(): void {
  // `sportsOf` builds a new object at each call, so `sameValue` does the comparing; by identity,
  // every snapshot would count as a change and run the effect again.
  const sports = useSnapshot(sportsOf, sameValue)
  useEffect(() => nav.router.followFavourites(sports.served, sports.favourites), [sports])
}

function sportsOf({ state, settings }: AppSnapshot) {
  return { served: appStateOf(state).servedSports, favourites: settings.favouriteSports }
}
