/*
 * Builds the usage recorder, the health monitor and the Discord presence from the environment's
 * parts, and works out what Discord should show. The builders mostly hand over functions instead
 * of values, so that a setting, a time zone or an alarm's state is read when it is needed and not
 * when the object is made. Sleeps and connection timers come from the lifetime, so its stop ends
 * them too.
 */
import { LaunchAtLogin } from '../../core/app/LaunchAtLogin'
import { HealthMonitor } from '../../core/health/HealthMonitor'
import { DiscordConnection } from '../../core/integrations/DiscordConnection'
import { DiscordPresence } from '../../core/integrations/DiscordPresence'
import { discordPipePaths } from '../../core/integrations/discordPipePaths'
import { type Presence, PresenceText } from '../../core/integrations/PresenceText'
import { codecApi } from '../../core/json/codec'
import { AppFacts } from '../../core/metrics/AppFacts'
import { FetchMetricsClient } from '../../core/metrics/FetchMetricsClient'
import { MetricsRecorder } from '../../core/metrics/MetricsRecorder'
import { MetricsState } from '../../core/metrics/MetricsState'
import type { SettingsStore } from '../../core/settings/SettingsStore'
import { settingsTimeZone } from '../../core/settings/settingsTimeZone'
import { MenuBarTitle } from '../../core/shell/MenuBarTitle'
import { JSONFileStore } from '../../core/store/JSONFileStore'
import { copyPlatformOf } from '../../core/text/copyPlatform'
import type { CoreObjects } from './CoreObjects'
import type { EnvironmentSeams } from './EnvironmentSeams'
import type { Lifetime } from './Lifetime'
import type { SaveQueue } from './SaveQueue'

// What watches over the program and tells others of it.

export function makeMetrics(
  seams: EnvironmentSeams,
  serverBaseURL: string,
  store: SettingsStore,
  saves: SaveQueue,
  log: (line: string) => void,
): MetricsRecorder {
  const { dataFolder: directory, build, fetch, metricsClient, newId, now } = seams
  const { appVersion: shortVersion, os, arch, lang, channel } = build
  const codec = codecApi(MetricsState.codec(newId))
  // The file goes through the save queue without `isPersons`: a refused write is tried again but
  // never makes the queue report that it is stuck.
  return new MetricsRecorder({
    file: saves.file(
      new JSONFileStore({ directory, fileName: 'metrics.json', codec, log, isDispensable: true }),
    ),
    client: metricsClient ?? new FetchMetricsClient(serverBaseURL, fetch),
    // Read from the store at each question, so that switching sharing off needs no new recorder.
    isSharing: () => store.settings.shareUsageData,
    noticeSeen: () => store.settings.usageNoticeSeen,
    now,
    appFacts: () => AppFacts.make({ shortVersion, os, arch, lang, channel }),
    newInstallId: newId,
  })
}

type Watched = Pick<
  CoreObjects,
  | 'seams'
  | 'lifetime'
  | 'now'
  | 'alarm'
  | 'syncEngine'
  | 'settingsStore'
  | 'snapshotStore'
  | 'state'
  | 'requestNotificationAuthorization'
  | 'clockStyle'
>

/**
 * Readers tell the monitor how things stand, and actions are what it can do about them.
 * `environment` must stay at hand beside the parts taken out of it, because some answers are read
 * from it later.
 */
export function makeHealth(environment: Watched): HealthMonitor {
  const { seams, lifetime, now, alarm, syncEngine, settingsStore, snapshotStore, state } = environment
  // Without a platform the texts are those for Windows.
  const { notifier, loginItems, openExternal, platform = 'win32' } = seams
  return new HealthMonitor({
    readers: {
      notifications: () => notifier.notificationState(),
      login: () => loginItems.status(),
      // The calendar isn't used: access reads as denied, line by line with a request that does
      // nothing and a `calendarWanted` that is false.
      calendarAccess: async () => 'denied',
      deviceZone: () => seams.system().timeZone,
      alarm: () => alarm.health,
      // Read through `environment` at each call. Taken out above with the others, it would stay as
      // it was when the monitor was built.
      clock: () => environment.clockStyle,
    },
    actions: {
      requestNotifications: () => environment.requestNotificationAuthorization(),
      // An `ms-settings:` link opens the Windows Settings app at the page it names.
      openNotificationSettings: () => openExternal('ms-settings:notifications'),
      registerLogin: () => LaunchAtLogin.apply(loginItems, true),
      openLoginItems: () => loginItems.openLoginItemsSettings(),
      requestCalendar: async () => {},
      openCalendarPrivacy: () => openExternal('ms-settings:privacy-calendar'),
      retrySync: () => syncEngine.refreshNow(),
    },
    settings: settingsStore,
    snapshot: snapshotStore,
    state,
    calendarWanted: () => false,
    sleeper: lifetime.sleeper,
    now,
    platform: copyPlatformOf(platform),
    log: seams.log,
  })
}

/**
 * Pipe paths given in the seams replace the usual ones, which are worked out once, here.
 */
export function makeDiscord(seams: EnvironmentSeams, lifetime: Lifetime): DiscordPresence {
  const { build, discordSocket, discordPipePaths: paths = discordPipePaths(), pid, now, newId } = seams
  return new DiscordPresence({
    applicationId: DiscordPresence.applicationId(build.discordApplicationID),
    // Each call makes a new connection, whose timers end with the lifetime.
    makeConnection: () => new DiscordConnection(discordSocket, paths, lifetime.schedule),
    pid,
    now,
    sleeper: lifetime.sleeper,
    newNonce: newId,
  })
}

type Shown = Pick<
  CoreObjects,
  'seams' | 'now' | 'clockStyle' | 'state' | 'settingsStore' | 'followStore' | 'streamWindow' | 'discord'
>

/** What Discord is to show now. */
export function wantedPresence(environment: Shown): Presence | undefined {
  // Whether Discord is on, the pins and the time zone come from the settings as stored, the rest
  // of the choices from the effective ones. The match whose stream is open is handed to the pins
  // along with the pinned events.
  const { seams, now, clockStyle, state, settingsStore, followStore, streamWindow, discord } = environment
  const { settings, effective } = settingsStore
  return PresenceText.wanted({
    isOn: settings.discordPresence,
    isConfigured: discord.isConfigured,
    liveEvents: state.liveNow,
    pins: MenuBarTitle.pins(settings.pinnedEventIds, streamWindow.openEventId),
    settings: effective,
    follows: followStore.state,
    registry: state.registry,
    now: now(),
    timeZone: settingsTimeZone(settings, () => seams.system().timeZone),
    clock: clockStyle,
  })
}
