/*
 * Builds the core's object graph in one constructor and leaves window-facing behaviour to the
 * subclass, which supplies `changed`, `navigate` and `requestNotificationAuthorization`.
 * Construction runs in dependency order: lifetime, server address and stores first, then the score
 * bar and its scenes, then alarm, match night and sync, and lastly the objects that draw on those.
 * One `AppState`, one set of stores and one save queue are shared throughout, so a change made by
 * one controller is seen by the others. Where two objects need each other, the earlier one gets a
 * function that looks the later one up when called.
 */
import { AlarmController } from '../../core/alarm/AlarmController'
import type { AlarmPanelPresenting } from '../../core/alarm/AlarmPanelModel'
import { InertAlarmPanel, SilentAlarmSound } from '../../core/alarm/inertAlarm'
import { PresentationCoordinator } from '../../core/animations/PresentationCoordinator'
import { lookUp } from '../../core/base/lookUp'
import type { DesktopNotifier } from '../../core/desktop/DesktopNotifier'
import type { FollowStore } from '../../core/follows/FollowStore'
import type { HealthMonitor } from '../../core/health/HealthMonitor'
import type { DiscordPresence } from '../../core/integrations/DiscordPresence'
import { IslandController } from '../../core/island/IslandController'
import { IslandMenu } from '../../core/island/IslandMenu'
import { islandCoordinator } from '../../core/island/islandCoordinator'
import { MatchNightController } from '../../core/matchNight/MatchNightController'
import { UnavailableShortcutRunner } from '../../core/matchNight/ShortcutRunner'
import type { MetricsRecorder } from '../../core/metrics/MetricsRecorder'
import { ArtworkLoader } from '../../core/networking/ArtworkLoader'
import { FetchAPIClient } from '../../core/networking/FetchAPIClient'
import { ServerConfig } from '../../core/networking/ServerConfig'
import type { AliasStore } from '../../core/nicknames/AliasStore'
import { ReminderScheduler } from '../../core/reminders/ReminderScheduler'
import type { SettingsStore } from '../../core/settings/SettingsStore'
import { NotificationActionHandler } from '../../core/shell/NotificationActionHandler'
import type { Route } from '../../core/shell/Route'
import { Router } from '../../core/shell/Router'
import { AppState } from '../../core/snapshot/AppState'
import type { SnapshotStore } from '../../core/snapshot/SnapshotStore'
import { BrowserStreamController } from '../../core/stream/BrowserStreamController'
import { StreamWindowController } from '../../core/stream/StreamWindowController'
import { inertStreamShell } from '../../core/stream/StreamWindowShell'
import { SyncEngine } from '../../core/sync/SyncEngine'
import { ClockStyle } from '../../core/time/ClockStyle'
import { OnboardingModel } from '../../core/ui/onboarding/OnboardingModel'
import { BarScene } from '../../shared/BarScene'
import type { Navigation } from '../../shared/Navigation'
import { makeDiscord, makeHealth, makeMetrics } from './diagnostics'
import type { BuildFacts, EnvironmentSeams } from './EnvironmentSeams'
import { Lifetime } from './Lifetime'
import { isFirstRun, openStores } from './openStores'
import { SaveQueue } from './SaveQueue'
import { ScoreBarOperations } from './ScoreBarOperations'
import { ScoreBarPresenter } from './ScoreBarPresenter'

/**
 * The objects of the core, each built once and handed what it works with. They reach the desktop through the seams
 * alone, and read there afresh whatever may change. Building them starts nothing.
 */
export abstract class CoreObjects {
  /**
   * Supplies the `schedule` and `sleeper` handed out below, and also holds the `stopped` flag that
   * `AppEnvironment` checks before it begins anything.
   */
  readonly lifetime: Lifetime
  readonly now: () => number
  readonly build: BuildFacts
  readonly notifier: DesktopNotifier
  /** The address in force. */
  readonly serverBaseURL: string
  readonly client: FetchAPIClient
  readonly artworkLoader: ArtworkLoader
  /** Nobody has run the program over this data folder. */
  readonly firstRun: boolean

  readonly state = new AppState()
  /**
   * Focus requests left here are taken by `AppEnvironment.navigate`, so the action handler must be
   * given this same instance.
   */
  readonly router = new Router()
  readonly followStore: FollowStore
  readonly settingsStore: SettingsStore
  readonly snapshotStore: SnapshotStore
  readonly aliasStore: AliasStore
  readonly saves: SaveQueue

  readonly coordinator: PresentationCoordinator
  readonly scoreBarPresenter: ScoreBarPresenter
  readonly island: IslandController
  /**
   * Protected, so outside callers go through the score bar methods of `AppEnvironment`, many of
   * which do nothing once stopped.
   */
  protected readonly bar: ScoreBarOperations

  readonly reminders: ReminderScheduler
  readonly streamWindow: StreamWindowController
  readonly alarm: AlarmController
  readonly matchNight: MatchNightController
  readonly syncEngine: SyncEngine
  readonly actions: NotificationActionHandler

  readonly onboarding: OnboardingModel
  readonly metrics: MetricsRecorder
  readonly health: HealthMonitor
  readonly discord: DiscordPresence

  /**
   * Field initialisers and `seams` are ready before the body runs, so `state` and `router` can be
   * used at once. The subclass's own fields are not: they are set after this returns. Nothing here
   * may therefore call `changed` or `navigate` directly; `changed` would find no emitter yet. They
   * are passed on inside closures instead.
   */
  constructor(readonly seams: EnvironmentSeams) {
    const { state } = this
    const { build, dataFolder, fetch, notifier, artworkCache, scoreBar, openExternal, now } = seams
    const log = seams.log ?? (() => {})
    // A function rather than a value, so that a region changed while the program runs is seen at
    // the next call. The time zone and the clock style are handled the same way.
    const region = () => seams.system().region
    const systemTimeZone = () => seams.system().timeZone
    const clockStyle = () => this.clockStyle
    const open = (route: Route) => this.navigate('show', route)

    this.now = now
    this.build = build
    this.notifier = notifier
    this.lifetime = new Lifetime(seams)
    const { schedule, sleeper } = this.lifetime
    // Use the resulting `baseURL` from here on, not the one in `build`: a rejected address has
    // been replaced by the fallback by then.
    this.serverBaseURL = ServerConfig.make(build.serverBaseURL, !build.isPackaged, (rejected, fallback) =>
      log(`The server ${rejected} is not usable; using ${fallback}`),
    ).baseURL
    // A client handed in by the seams wins. The artwork loader below still uses `fetch` with the
    // address in force.
    this.client = seams.client ?? new FetchAPIClient(this.serverBaseURL, fetch)
    this.artworkLoader = new ArtworkLoader(this.serverBaseURL, fetch, { now, diskCache: artworkCache })

    // Before the stores, which write what they find missing.
    this.firstRun = isFirstRun(dataFolder)
    const { bundledAliases } = seams
    const saves = new SaveQueue(schedule)
    this.saves = saves
    // The region and the time are passed as values here, read once at opening, unlike the
    // functions given to the controllers.
    const stores = openStores({ dataFolder, region: region(), bundledAliases, now: now(), saves, log })
    const { followStore: follows, settingsStore: settings, snapshotStore: snapshot, aliasStore } = stores
    this.followStore = follows
    this.settingsStore = settings
    this.snapshotStore = snapshot
    this.aliasStore = aliasStore
    this.metrics = makeMetrics(seams, this.serverBaseURL, settings, saves, log)

    // Built before the island, the coordinator and the presenter, because the island takes the bar
    // as its surface. The three are passed as functions for that reason; calling one before its
    // field is assigned would give undefined.
    this.bar = new ScoreBarOperations({
      seams,
      settings,
      follows,
      state,
      now,
      schedule,
      island: () => this.island,
      coordinator: () => this.coordinator,
      presenter: () => this.scoreBarPresenter,
      changed: () => this.changed(),
    })
    this.coordinator = new PresentationCoordinator({
      settings,
      follows,
      state,
      snapshot,
      now,
      schedule,
      announce(entry, spoilerSafe) {
        // Comes before the scene is drawn, which would play again if nothing were known of it.
        saves.save()
        scoreBar.announce({ entry: BarScene.wireEntry(entry), spoilerSafe })
      },
      readReduceMotion: () => seams.system().reducedMotion,
    })
    // Scenes play on the score bar, never in the tray.
    this.coordinator.menuAvailable = false
    this.scoreBarPresenter = new ScoreBarPresenter({
      surface: scoreBar,
      schedule,
      now,
      // Closes the circle: the coordinator hands a scene to the presenter, and the presenter
      // reports its end back by id, with the time read at that moment.
      onEnd: (id) => this.coordinator.surfaceFinished('notch', id, now()),
    })
    // Joined in a second step, since the coordinator exists first. `AppEnvironment.stop` undoes it
    // by setting undefined.
    this.coordinator.setPresenter(this.scoreBarPresenter)

    this.reminders = new ReminderScheduler({
      notifier,
      region,
      systemTimeZone,
      locale: () => seams.system().locale,
    })
    // Chosen once, at construction. With `streamsOpenInBrowser` set, a `streamWindow` among the
    // seams is ignored; without it, a missing one is replaced by the inert shell.
    this.streamWindow = seams.streamsOpenInBrowser
      ? new BrowserStreamController(settings, this.serverBaseURL, openExternal)
      : new StreamWindowController(
          settings,
          this.serverBaseURL,
          seams.streamWindow ?? inertStreamShell,
          schedule,
        )
    const { streamWindow } = this
    // Spread into the alarm, match night, sync and island options, so that these four work on the
    // same instances. The alarm must be built before match night, and both before the sync engine,
    // because they are passed on directly.
    const matches = { settings, follows, snapshot, state, notifier, streamWindow, now, systemTimeZone }
    this.alarm = new AlarmController({
      ...matches,
      panel: savedFirst(seams.alarmPanel ?? new InertAlarmPanel(), saves),
      sound: seams.alarmSound ?? new SilentAlarmSound(),
      keepAwake: seams.keepAwake,
      power: seams.power,
      activity: seams.activity,
      openURL: openExternal,
      region,
      clock: clockStyle,
      schedule,
    })
    this.matchNight = new MatchNightController({
      ...matches,
      alarms: this.alarm,
      openURL: openExternal,
      region,
    })
    this.syncEngine = new SyncEngine({
      ...matches,
      client: this.client,
      reminders: this.reminders,
      sleeper,
      activity: seams.activity,
      coordinator: this.coordinator,
      metrics: this.metrics,
      aliasStore,
      alarms: this.alarm,
      matchNight: this.matchNight,
      shortcuts: new UnavailableShortcutRunner(log),
      // The cache is cleared and waited for first. If clearing fails, the loader forgets nothing
      // and the caller receives the rejection.
      purgeArtwork: async () => {
        await artworkCache.clear()
        this.artworkLoader.forgetFootball()
      },
      clockStyle,
      log,
    })
    this.actions = new NotificationActionHandler({
      settings,
      router: this.router,
      now,
      // Looked up at the time of the press, so a match learned of after construction is found too.
      match: (eventId) => lookUp(state.knownEvents, eventId),
      openURL: openExternal,
      metrics: this.metrics,
      open,
    })
    // When the score bar is unavailable the island is told of no screens, rather than being left
    // out, so other code can call it without a check.
    this.island = new IslandController({
      ...matches,
      coordinator: islandCoordinator(this.coordinator),
      surface: this.bar,
      schedule,
      screens: seams.scoreBarUnavailable ? () => [] : seams.screens,
      open,
      openSettings: () => open({ kind: 'settings' }),
      menuHint: IslandMenu.barHint,
    })

    this.onboarding = new OnboardingModel({
      follows,
      settings,
      now,
      readPermission: () => notifier.authorizationStatus(),
      recorder: this.metrics,
    })
    // Receives this whole object, so it comes after nearly everything else. `discord` is still
    // unset while it runs.
    this.health = makeHealth(this)
    this.discord = makeDiscord(seams, this.lifetime)
  }

  get clockStyle(): ClockStyle {
    return ClockStyle.forLocale(this.seams.system().locale)
  }

  /** Something that windows read has changed. */
  abstract changed(): void
  abstract navigate(how: Navigation['how'], route: Route): void
  abstract requestNotificationAuthorization(): Promise<void>
}

/** An alarm would ring again after a start if nothing were known of its ringing. */
function savedFirst(panel: AlarmPanelPresenting, saves: SaveQueue): AlarmPanelPresenting {
  // Wraps the panel so that `show` saves before it passes the call on; the other members only
  // forward.
  return {
    // A getter, because a copied value would stay as it was when the wrapper was made.
    get isShowing() {
      return panel.isShowing
    },
    show(model, actions) {
      saves.save()
      panel.show(model, actions)
    },
    hide: () => panel.hide(),
  }
}
