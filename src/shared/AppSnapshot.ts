import type { BacklogSummary } from '../core/animations/BacklogPlan'
import type { NotificationPermission } from '../core/desktop/NotificationPermission'
import type { FollowsState } from '../core/follows/FollowsState'
import type { HealthIssue } from '../core/health/HealthIssue'
import type { MatchNightMove } from '../core/matchNight/MatchNightController'
import type { AliasTable } from '../core/nicknames/AliasRow'
import type { AppSettings } from '../core/settings/AppSettings'
import { type AppStateData, initialData } from '../core/snapshot/AppStateData'
import type { StreamWindowState } from '../core/stream/StreamWindowState'
import type { OnboardingStep } from '../core/ui/onboarding/OnboardingStep'
import type { ScoreBarView } from './ScoreBarView'

export type StateKey = keyof AppStateData

/** The keys of the application state, which windows read whole. */
export const stateKeys = Object.keys(initialData) as readonly StateKey[]

/** Everything a window draws, section by section. */
export interface SnapshotSections {
  /** The application state's values by key; a key without a value is left out. */
  state: Readonly<Partial<AppStateData>>
  follows: FollowsState
  /** As stored: the pages lay the Focus override over them. */
  settings: AppSettings
  /** Always true. */
  focusApplies: boolean
  health: {
    issues: readonly HealthIssue[]
    lastChecked?: number
    /** What the last fix has to say. */
    fixMessage?: string
  }
  presentation: {
    /** The one line on what the person missed. */
    summary?: BacklogSummary
    /** How many waiting scenes would play if they started now. */
    badgeCount: number
    /** The scene that plays, or is about to. */
    active?: { eventId: string; incidentId?: string; started: boolean; spoilerSafe: boolean }
  }
  onboarding: {
    isActive: boolean
    step: OnboardingStep
    movedForward: boolean
    /** In the order in which they were followed. */
    runTeamIds: readonly string[]
    permission: NotificationPermission
  }
  matchNight: { pendingMove?: MatchNightMove }
  /** The nicknames in use. */
  aliases: AliasTable
  build: {
    /** The address in force. */
    serverBaseURL: string
    supportEmail?: string
    appVersion: string
    discordConfigured: boolean
  }
  scoreBar: ScoreBarView
  /** Only while the disk refuses what the person has changed. */
  unsaved?: true
  /** The end of a pause of all alerts. */
  alertsPausedUntil?: number
  /** Whether the main window shows now: visible and not minimised. */
  appWindowShown: boolean
  streamWindow: Pick<StreamWindowState, 'muted' | 'pinned' | 'size' | 'eventId'> & {
    /** Without it streams open in the browser. */
    playsStreams: boolean
  }
}

/** The sections that have a version each; the state has one for each of its keys. */
export type SectionName = Exclude<keyof SnapshotSections, 'state'>

export const sectionNames: readonly SectionName[] = [
  'follows',
  'settings',
  'focusApplies',
  'health',
  'presentation',
  'onboarding',
  'matchNight',
  'aliases',
  'build',
  'scoreBar',
  'unsaved',
  'alertsPausedUntil',
  'appWindowShown',
  'streamWindow',
]

interface Numbered {
  /** Rises by one with every snapshot built. */
  revision: number
  /** How often each section's value has changed, by its name; the state's keys as "state.<key>". */
  versions: Readonly<Record<string, number>>
}

/** The main process's state as every window reads it. */
export interface AppSnapshot extends SnapshotSections, Numbered {}

/**
 * What has changed since the broadcast before, which had the revision `since`. A section that is left out has kept
 * its version, or has no value any longer.
 */
export interface SnapshotChange extends Partial<SnapshotSections>, Numbered {
  since: number
  /** Of state values that hold or list records by id, the ones that changed in place of the whole value. */
  entries: { readonly [Key in StateKey]?: EntryChange }
}

export interface EntryChange {
  readonly set: Readonly<Record<string, unknown>>
  readonly removed: readonly string[]
  /** Of a list, every id in its order. */
  readonly order?: readonly string[]
}
