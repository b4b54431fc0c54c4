import type { ReactNode } from 'react'
import { lookUp } from '../../../../core/base/lookUp'
import type { Route } from '../../../../core/shell/Route'
import { snapshotStore } from '../snapshot/SnapshotStore'
import { type Load, OnDemand } from './OnDemand'
import { PlaceholderScreen } from './PlaceholderScreen'

export interface ScreenProps<Kind extends Route['kind']> {
  route: Extract<Route, { kind: Kind }>
  /** Another page lies over it: it stays as it is, slows its clock, and leaves the service and the keys alone. */
  covered: boolean
}

type Screens = { readonly [Kind in Route['kind']]: Load<ScreenProps<Kind>> } & {
  /** The first run, which has the window to itself. */
  readonly onboarding: Load<object>
  /** The feedback form, which opens over any screen. */
  readonly feedback: Load<object>
}

/** For screens that draw the details of what is followed, or begin with them. */
function withDetails<Props>(load: Load<Props>): Load<Props> {
  return async () => {
    const [view] = await Promise.all([load(), snapshotStore.askForDetails()])
    return view
  }
}

/** The main window's screens, a line each. */
export const screens: Screens = {
  following: () => import('../../screens/following/FollowingScreen').then((module) => module.FollowingScreen),
  browse: withDetails(() =>
    import('../../screens/browse/BrowseScreen').then((module) => module.BrowseScreen),
  ),
  competitions: () =>
    import('../../screens/competitions/CompetitionsScreen').then((module) => module.CompetitionsScreen),
  competition: withDetails(() =>
    import('../../screens/competition/CompetitionScreen').then((module) => module.CompetitionScreen),
  ),
  team: withDetails(() => import('../../screens/team/TeamScreen').then((module) => module.TeamScreen)),
  player: withDetails(() =>
    import('../../screens/player/PlayerScreen').then((module) => module.PlayerScreen),
  ),
  followPack: () =>
    import('../../screens/following/pack/FollowPackScreen').then((module) => module.FollowPackScreen),
  event: () => import('../../screens/match/MatchScreen').then((module) => module.MatchScreen),
  settings: () => import('../../screens/settings/SettingsScreen').then((module) => module.SettingsScreen),
  onboarding: withDetails(() =>
    import('../../screens/onboarding/OnboardingScreen').then((module) => module.OnboardingScreen),
  ),
  feedback: () =>
    import('../../screens/settings/feedback/FeedbackHost').then((module) => module.FeedbackHost),
}

export function screenFor(route: Route, covered: boolean): ReactNode {
  const load = lookUp(screens, route.kind) as Load<ScreenProps<Route['kind']>> | undefined
  return load ? <OnDemand load={load} props={{ route, covered }} /> : <PlaceholderScreen />
}
