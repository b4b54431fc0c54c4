/*
 * Builds complete snapshots for tests from fixed defaults, so that a test names only the sections
 * it cares about. One function fills in the sections; the other passes its overrides through to
 * it, then adds a revision and the version numbers.
 */
import { FollowsState } from '../core/follows/FollowsState'
import { AppSettings } from '../core/settings/AppSettings'
import { initialData } from '../core/snapshot/AppStateData'
import { type AppSnapshot, type SnapshotSections, sectionNames, stateKeys } from '../shared/AppSnapshot'

/** What windows read of a program that has only just started. */
export function snapshotSections(sections: Partial<SnapshotSections> = {}): SnapshotSections {
  // Overrides are spread last and replace a section whole: a given `scoreBar` must bring all its
  // fields, as nothing is merged inside it. `initialData` is the same object in each result, so
  // don't change it in place.
  return {
    state: initialData,
    follows: FollowsState.make(),
    settings: AppSettings.make(),
    focusApplies: true,
    health: { issues: [] },
    presentation: { badgeCount: 0 },
    onboarding: {
      isActive: false,
      step: 'welcome',
      movedForward: true,
      runTeamIds: [],
      permission: 'notDetermined',
    },
    matchNight: {},
    aliases: { version: '', rows: [] },
    build: { serverBaseURL: 'https://service.test', appVersion: '1.0.0', discordConfigured: false },
    scoreBar: {
      visible: false,
      offer: false,
      mode: 'moments',
      onScreen: false,
      kept: false,
      heldBack: false,
      hidesOverFullScreen: true,
      scale: 1,
      chosenScale: 1,
      shortcut: { label: 'Ctrl+Alt+Shift+T', on: false, working: false },
    },
    appWindowShown: true,
    streamWindow: { muted: false, pinned: false, size: 'medium', playsStreams: true },
    ...sections,
  }
}

/** The same as a page receives it. */
export function appSnapshot(
  sections: Partial<SnapshotSections> = {},
  revision = 1,
  versions: Readonly<Record<string, number>> = {},
): AppSnapshot {
  // Parts of the state are versioned one by one under a `state.` prefix, sections under their bare
  // names. All start at 1; passing `{ follows: 3 }` sets that path to 3 and leaves the others.
  const paths = [...stateKeys.map((key) => `state.${key}`), ...sectionNames]
  return {
    ...snapshotSections(sections),
    revision,
    versions: { ...Object.fromEntries(paths.map((path) => [path, 1])), ...versions },
  }
}
