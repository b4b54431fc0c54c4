import type { AlarmPanelPresenting } from '../../core/alarm/AlarmPanelModel'
import type { AlarmSounding } from '../../core/alarm/AlarmSound'
import type { ArtworkDiskCache } from '../../core/desktop/ArtworkDiskCache'
import type { DesktopNotifier } from '../../core/desktop/DesktopNotifier'
import type { DiscordSocket } from '../../core/desktop/DiscordSocket'
import type { Fetch } from '../../core/desktop/Fetch'
import type { LoginItemService } from '../../core/desktop/LoginItemService'
import type { AlarmActivityHolding, KeepAwake, PowerSource } from '../../core/desktop/power'
import type { SystemMonitors } from '../../core/desktop/SystemMonitors'
import type { Schedule, Sleeper } from '../../core/desktop/timers'
import type { IslandScreen } from '../../core/island/IslandScreens'
import type { MetricsClient } from '../../core/metrics/MetricsRecorder'
import type { FetchAPIClient } from '../../core/networking/FetchAPIClient'
import type { StreamWindowShell } from '../../core/stream/StreamWindowShell'
import type { ActivityController } from '../../core/sync/SyncEngineOptions'
import type { ScoreBarSurface } from '../bar/ScoreBarSurface'
import type { Rectangle } from '../windows/rectangles'
import type { BarShows } from '../windows/WindowStateStore'

/**
 * Everything that the environment reaches of the desktop. What only shows something may be left out: the core runs
 * the same without it. Functions are called afresh at each use.
 */
export interface EnvironmentSeams {
  readonly dataFolder: string
  readonly build: BuildFacts

  // --- the service ---
  readonly fetch: Fetch
  /** In place of the client that reads from the service's address. */
  readonly client?: FetchAPIClient
  readonly metricsClient?: MetricsClient
  readonly artworkCache: ArtworkDiskCache

  // --- time ---
  readonly now: () => number
  readonly schedule: Schedule
  readonly sleeper: Sleeper

  // --- the computer ---
  readonly system: () => SystemFacts
  /** Windows' words and names are used for any other than "linux". */
  readonly platform?: string
  readonly monitors: SystemMonitors
  readonly keepAwake: KeepAwake
  readonly activity: ActivityController & AlarmActivityHolding
  readonly power: PowerSource
  readonly loginItems: LoginItemService
  readonly notifier: DesktopNotifier
  readonly openExternal: (link: string) => void
  readonly discordSocket: () => DiscordSocket
  readonly discordPipePaths?: readonly string[]
  readonly pid: number

  // --- what shows ---
  readonly scoreBar: ScoreBarSurface
  readonly scoreBarQuickAccess?: ScoreBarQuickAccess
  readonly fullScreenProbe?: FullScreenProbing
  readonly screens: () => readonly IslandScreen[]
  /** Where the system lets no window stay on top of the others. */
  readonly scoreBarUnavailable?: boolean
  readonly alarmPanel?: AlarmPanelPresenting
  readonly alarmSound?: AlarmSounding
  readonly streamWindow?: StreamWindowShell
  readonly streamsOpenInBrowser?: boolean

  /** The text of the nickname table that is installed with the program. */
  readonly bundledAliases?: string
  readonly newId: () => string
  readonly log?: (line: string) => void
}

/** What the build and this start of it are. */
export interface BuildFacts {
  /** As the build settings give it: it may be empty or unusable. */
  readonly serverBaseURL: string
  /** Empty when the build has none. */
  readonly supportEmail: string
  readonly discordApplicationID: string
  readonly appVersion: string
  /** An installed build, not a development run. */
  readonly isPackaged: boolean
  /** As usage data names the system. */
  readonly os: string
  readonly arch?: 'arm64' | 'x64'
  readonly lang?: string
  /** How the program was installed. */
  readonly channel: string
  /** What the feedback form says of a Linux computer. */
  readonly linuxFeedback?: { readonly prettyName: string; readonly model: string }
}

export interface SystemFacts {
  readonly timeZone: string
  readonly locale: string
  readonly region?: string
  readonly reducedMotion: boolean
}

/** What the score bar's window, its stored choices and its shortcut say of themselves. */
export interface ScoreBarQuickAccess {
  /** The scale that the bar is drawn at. */
  scale(): number
  chosenScale(): number
  shortcutWorking(): boolean
  /** The stored choice of when the bar shows. */
  shows(): BarShows
  setShows(shows: BarShows): void
  hidesOverFullScreen(): boolean
  setHidesOverFullScreen(hides: boolean): void
  /** Whether this run may offer to show the bar over a full-screen application. */
  readonly offersOn?: boolean
  /** Whether a full-screen window lies on the bar's display. */
  fullScreenOnBar?(window: Rectangle): boolean
  /** See `BarPresence`. */
  spellGraceSeconds?(): number
}

export interface FullScreenProbing {
  /** Another application's full-screen window. */
  fullScreenWindow(): Rectangle | undefined
}
