import type { Schedule } from '../desktop/timers'
import type { FollowStore } from '../follows/FollowStore'
import type { SettingsStore } from '../settings/SettingsStore'
import type { Route } from '../shell/Route'
import type { StreamWindowController } from '../stream/StreamWindowController'
import type { IslandPlacement, IslandScreen } from './IslandScreens'
import type { IslandScene, IslandState } from './IslandState'
import type { IslandSources } from './IslandView'

/** What the score bar sees of the scenes. Each write may run a whole pass of the controller before it returns. */
export interface IslandCoordinator {
  /** Whether the bar can draw at all. */
  notchAvailable: boolean
  /** The matches whose scenes stay off the bar. */
  notchHiddenEventIds: ReadonlySet<string>
  readonly active?: {
    readonly presentation: IslandScene
    readonly deadline: number
    /** The bar is to play it. */
    readonly notchStarted: boolean
  }
  /** The bar's run of a presentation ended. */
  surfaceFinished(presentationId: string, now: number): void
  /** Scenes of other matches wait while the pointer holds one. */
  holdNotch(eventId: string | undefined, now: number): void
  extendHold(presentationId: string, until: number, now: number): void
  dismissActive(now: number): void
}

export interface IslandDrawing {
  state: Exclude<IslandState, { kind: 'hidden' }>
  placement: IslandPlacement
}

export interface IslandSurface {
  draw(drawing: IslandDrawing): void
  /** There is nothing to show. */
  hide(): void
}

/** Everything the score bar's controller needs of others. */
export interface IslandControllerDeps extends IslandSources {
  readonly follows: IslandSources['follows'] & Pick<FollowStore, 'onChange'>
  readonly settings: Pick<SettingsStore, 'settings' | 'effective' | 'onChange' | 'setShield'>
  readonly coordinator: IslandCoordinator
  /** The match it plays is as good as pinned meanwhile. */
  readonly streamWindow: Pick<StreamWindowController, 'openEventId' | 'onChange' | 'open'>
  readonly surface: IslandSurface
  readonly now: () => number
  readonly schedule: Schedule
  /** The displays now; none where the bar can't be shown. */
  readonly screens: () => readonly IslandScreen[]
  /** Shows the main window. */
  readonly open: (route: Route) => void
  readonly openSettings: () => void
  readonly menuHint?: string
}
