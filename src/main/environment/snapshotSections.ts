/*
 * Gathers what the windows draw into one record, read from the environment's stores and services
 * at the moment of the call. It keeps nothing between calls, so a caller has to ask again after a
 * change. Values that may be missing are left out instead of being carried as undefined, both at
 * the top and in the nested records.
 */
import type { ActivePresentation } from '../../core/animations/ActivePresentation'
import { withoutUndefined } from '../../core/base/values'
import { AlertPause } from '../../core/settings/AlertPause'
import { type SnapshotSections, stateKeys } from '../../shared/AppSnapshot'
import type { AppEnvironment } from './AppEnvironment'

/** Everything that windows draw, as it is now. */
export function snapshotSections(environment: AppEnvironment): SnapshotSections {
  const { state, followStore, settingsStore, health, coordinator, onboarding, matchNight } = environment
  const { aliasStore, build, serverBaseURL, discord, scoreBar, isAppWindowShown, saves, now } = environment
  const { active, summary, badgeCount } = coordinator
  // The team ids are spread into a new array below, so the snapshot doesn't share the collection
  // that onboarding holds.
  const { isActive, step, movedForward, runTeamIds, permission } = onboarding
  const { playsStreams } = environment.streamWindow
  const { muted, pinned, size, eventId } = environment.streamWindow.state
  const { settings } = settingsStore
  // Only the keys in stateKeys are taken from the state, so a new field reaches no window until it
  // is listed there. An empty support address and a false isStuck become undefined, and so count
  // as absent.
  return withoutUndefined({
    state: withoutUndefined(Object.fromEntries(stateKeys.map((key) => [key, state[key]]))),
    follows: followStore.state,
    settings,
    focusApplies: true,
    health: withoutUndefined({
      issues: health.issues,
      lastChecked: health.lastChecked,
      fixMessage: health.fixMessage,
    }),
    presentation: withoutUndefined({ summary, badgeCount, active: active && activeView(active) }),
    onboarding: { isActive, step, movedForward, runTeamIds: [...runTeamIds], permission },
    matchNight: withoutUndefined({ pendingMove: matchNight.pendingMove }),
    aliases: aliasStore.table,
    build: withoutUndefined({
      serverBaseURL,
      supportEmail: build.supportEmail || undefined,
      appVersion: build.appVersion,
      discordConfigured: discord.isConfigured,
    }),
    scoreBar,
    unsaved: saves.isStuck || undefined,
    alertsPausedUntil: AlertPause.pausedUntil(settings, now()),
    appWindowShown: isAppWindowShown,
    // Never what it plays, nor when it closes.
    streamWindow: withoutUndefined({ muted, pinned, size, eventId, playsStreams }),
  })
}

/**
 * One started surface is enough: with the menu still waiting and the notch started, started is
 * true.
 */
function activeView({ presentation, menu, notch }: ActivePresentation) {
  const { eventId, incidentId } = presentation.entry
  return withoutUndefined({
    eventId,
    incidentId,
    started: [menu, notch].some(({ kind }) => kind === 'started'),
    spoilerSafe: presentation.spoilerSafe,
  })
}
