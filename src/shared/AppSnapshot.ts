/** The keys of the application state that windows read. */
export const stateKeys = [
  'liveEvents',
  'updatedAt',
  'isStale',
  'sources',
  'lastError',
  'catalogError',
  'catalogSportErrors',
  'referenceError',
  'isOffline',
  'isPopoverOpen',
  'teamDetails',
  'competitionDetails',
  'playerDetails',
  'momentEvents',
  'playerStatus',
  'knownEvents',
  'catchUpCopies',
  'replays',
  'sports',
  'catalog',
  'packs',
  'rewards',
  'rewardsLoaded',
  'artworkKinds',
  'notice',
  'footballGeneration',
] as const

export type StateKey = (typeof stateKeys)[number]

/** Everything a window draws, section by section. */
export interface SnapshotSections {
  /** The application state's values by key; a key without a value is left out. */
  state: { readonly [Key in StateKey]?: unknown }
  /** Always true: the pages apply the settings' Focus override themselves. */
  focusApplies: boolean
  build: {
    serverBaseURL: string
    supportEmail?: string
    appVersion: string
    discordConfigured: boolean
  }
  /** Whether the main window shows now: visible and not minimised. */
  appWindowShown: boolean
}

/** The sections that have a version each; the state has one for each of its keys. */
export const sectionNames = ['focusApplies', 'build', 'appWindowShown'] as const satisfies Exclude<
  keyof SnapshotSections,
  'state'
>[]

/** The main process's state as every window reads it. */
export interface AppSnapshot extends SnapshotSections {
  /** Rises by one with every snapshot built. */
  revision: number
  /** How often each section's value has changed, by its name; the state's keys as "state.<key>". */
  versions: Record<string, number>
}
