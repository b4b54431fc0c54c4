import type { AlarmController } from '../alarm/AlarmController'
import type { PresentationCoordinator } from '../animations/PresentationCoordinator'
import type { Notifier } from '../desktop/Notifier'
import type { Sleeper } from '../desktop/timers'
import type { FollowStore } from '../follows/FollowStore'
import type { MatchNightController } from '../matchNight/MatchNightController'
import type { ShortcutRunning } from '../matchNight/ShortcutRunner'
import type { MetricsRecorder } from '../metrics/MetricsRecorder'
import type { FetchAPIClient } from '../networking/FetchAPIClient'
import type { AliasStore } from '../nicknames/AliasStore'
import type { ReminderScheduler } from '../reminders/ReminderScheduler'
import type { SettingsStore } from '../settings/SettingsStore'
import type { AppState } from '../snapshot/AppState'
import type { SnapshotStore } from '../snapshot/SnapshotStore'
import type { StreamWindowController } from '../stream/StreamWindowController'
import type { ClockStyle } from '../time/ClockStyle'

/** Keeps the system from putting the program to rest while a followed match is live. */
export interface ActivityController {
  setLivePolling(isActive: boolean): void
}

/** Everything that the sync engine reaches. Without an optional part, its duty is left out. */
export interface SyncEngineOptions {
  readonly client: FetchAPIClient
  readonly follows: FollowStore
  readonly settings: SettingsStore
  readonly snapshot: SnapshotStore
  readonly state: AppState
  readonly notifier: Notifier
  readonly reminders: ReminderScheduler
  readonly now: () => number
  readonly sleeper: Sleeper
  readonly activity: ActivityController
  /** For settings that name no zone; "UTC" without it. */
  readonly systemTimeZone?: () => string
  readonly coordinator?: Pick<PresentationCoordinator, 'accept' | 'acceptCatchUp'>
  readonly metrics?: Pick<MetricsRecorder, 'recordFired' | 'resolveStarts'> & {
    readonly state: Pick<MetricsRecorder['state'], 'awaitingStart'>
  }
  readonly streamWindow?: Pick<StreamWindowController, 'openEventId' | 'matchEnded' | 'closeIfDue'>
  readonly aliasStore?: AliasStore
  readonly alarms?: Pick<AlarmController, 'armedEventIds' | 'pendingFireDates' | 'sync'>
  readonly matchNight?: Pick<MatchNightController, 'sync'>
  readonly shortcuts?: Pick<ShortcutRunning, 'run'>
  /** Forgets the images of a football data source that has gone. */
  readonly purgeArtwork?: () => Promise<void>
  readonly clockStyle?: () => ClockStyle
  readonly log?: (line: string) => void
}

type Defaulted = 'systemTimeZone' | 'purgeArtwork' | 'clockStyle' | 'log'

/** The options with their defaults. */
export type SyncDeps = SyncEngineOptions & Required<Pick<SyncEngineOptions, Defaulted>>

export const defaultOptions: Pick<SyncDeps, Defaulted> = {
  systemTimeZone: () => 'UTC',
  purgeArtwork: async () => {},
  clockStyle: () => 'twentyFourHour',
  log: () => {},
}
