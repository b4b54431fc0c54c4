import type { ComposedAlert } from '../../core/alerts/ComposedAlert'
import { NotificationIDs } from '../../core/alerts/NotificationIDs'
import { LaunchAtLogin, type LaunchOutcome } from '../../core/app/LaunchAtLogin'
import { Emitter } from '../../core/base/Emitter'
import { withoutUndefined } from '../../core/base/values'
import type { LoginStatus } from '../../core/desktop/LoginItemService'
import { DeepLink } from '../../core/links/DeepLink'
import { FollowPackImporter } from '../../core/packs/FollowPackImporter'
import { AppSettings } from '../../core/settings/AppSettings'
import { defaultActionIdentifier } from '../../core/shell/NotificationActionHandler'
import type { Route } from '../../core/shell/Route'
import { OnboardingRules } from '../../core/ui/onboarding/OnboardingRules'
import type { Navigation, NavigationFocus } from '../../shared/Navigation'
import type { ScoreBarView } from '../../shared/ScoreBarView'
import type { BarTogglePlan } from '../bar/barToggle'
import type { BusyKind } from '../bar/presence/BarHolds'
import type { BarShows } from '../windows/WindowStateStore'
import { CoreObjects } from './CoreObjects'
import { wantedPresence } from './diagnostics'
import type { EnvironmentSeams, SystemFacts } from './EnvironmentSeams'
import { joinObjects } from './joinObjects'
import { restorePending } from './restorePending'

/** The running core, as the start, the pages' API and the tray reach it. Once stopped, it begins nothing new. */
export class AppEnvironment extends CoreObjects {
  /** Takes the main window somewhere. */
  onNavigate: (navigation: Navigation) => void = () => {}
  /** Whether the main window shows, where somebody can say so better than the last report. */
  appWindowProbe?: () => boolean

  private changes = new Emitter()
  private started = false
  private windowOpen = false
  private appWindowShown = false
  /** Takes apart what was joined, in order. */
  private readonly removers: (() => void)[]

  constructor(seams: EnvironmentSeams) {
    super(seams)
    this.removers = [joinObjects(this, this.bar)]
    const { settings } = this.settingsStore
    const { pinnedEventIds } = settings
    if (pinnedEventIds.length > AppSettings.maxPins) {
      const latest = pinnedEventIds.slice(-AppSettings.maxPins)
      this.settingsStore.settings = { ...settings, pinnedEventIds: latest }
    }
  }

  // --- from start to stop ---

  async start(): Promise<void> {
    if (this.started || this.stopped) return
    this.started = true
    await restorePending(this)
    if (this.stopped) return

    const { monitors } = this.seams
    monitors.start()
    if (!monitors.isOnline) monitors.onOnlineChange?.(false)
    this.removers.push(this.coordinator.start())
    this.island.start()
    this.publishStreamWindow()
    this.syncEngine.start()
    // Without a network no loop runs, but this evening's alarm and reminders are planned from what is stored.
    if (!this.syncEngine.isRunning) void this.syncEngine.tick()
    this.health.start()
    this.metrics.recordFirstLaunch()
    this.metrics.recordAppActive()
    this.metrics.start(this.lifetime.sleeper)
    if (this.firstRun && this.build.isPackaged) this.setLaunchAtLogin(true)

    if (this.welcomesAtStart) {
      this.onboarding.present()
    } else if (OnboardingRules.requestsAuthorizationAtLaunch(await this.notifier.authorizationStatus())) {
      await this.requestNotificationAuthorization()
    }
  }

  /** Whether the person is a newcomer. */
  get welcomesAtStart(): boolean {
    const { onboardingCompletedAt } = this.settingsStore.settings
    return OnboardingRules.shouldShowAtLaunch(this.followStore.state, onboardingCompletedAt)
  }

  /** The score bar has taken the one slot; windows hear of the change after it. */
  private publishStreamWindow(): void {
    const { streamWindow } = this
    const tellScoreBar = streamWindow.onChange
    streamWindow.onChange = (state) => {
      tellScoreBar?.(state)
      this.changed()
    }
  }

  /** Writes whatever is not on the disk yet, as far as it can be. */
  saveAgain(): void {
    this.snapshotStore.saveRest()
    this.saves.saveAgain()
  }

  /** For good. */
  stop(): void {
    if (this.stopped) return
    this.saveAgain()
    this.lifetime.stop()
    for (const remove of this.removers.splice(0)) remove()
    this.bar.stop()
    this.syncEngine.stop()
    this.metrics.stop()
    this.island.stop()
    this.seams.monitors.stop()
    // Ends a scene that plays.
    this.coordinator.setPresenter(undefined)
    this.discord.stop()
    this.onNavigate = () => {}
    this.changes = new Emitter()
  }

  get stopped(): boolean {
    return this.lifetime.stopped
  }

  /** The listener runs after every change of what windows read, from inside the change. */
  onChange(listener: () => void): () => void {
    return this.stopped ? () => {} : this.changes.on(listener)
  }

  changed(): void {
    this.changes.emit()
  }

  // --- windows ---

  get isWindowOpen(): boolean {
    return this.windowOpen
  }

  /** The main window or the flyout has opened, or neither shows any longer. */
  setWindowOpen(isOpen: boolean, opening?: 'app' | 'flyout'): void {
    if (this.stopped) return
    if (isOpen && opening === 'app') this.metrics.recordAppOpened()
    if (isOpen === this.windowOpen) return
    this.windowOpen = isOpen
    this.syncEngine.setPopoverOpen(isOpen)
    if (isOpen) void this.health.recheck()
  }

  get isAppWindowShown(): boolean {
    return this.appWindowProbe?.() ?? this.appWindowShown
  }

  setAppWindowShown(isShown: boolean): void {
    if (isShown === this.appWindowShown) return
    this.appWindowShown = isShown
    this.changed()
  }

  /** Takes with it where the Following tab was asked to scroll. */
  navigate(how: Navigation['how'], route: Route): void {
    const focus = this.takeFocus()
    this.onNavigate({ how, route, ...(focus && { focus }) })
  }

  private takeFocus(): NavigationFocus | undefined {
    const { router } = this
    const time = router.takeWeekFocus()
    const isRecent = router.takeRecentFocus()
    if (router.takeWeekTopFocus()) return { kind: 'weekTop' }
    if (isRecent) return { kind: 'recent' }
    return time === undefined ? undefined : { kind: 'week', time }
  }

  // --- links and notifications ---

  /** A follow pack shows once its follows have names. */
  async handle(link: string): Promise<void> {
    const target = DeepLink.parse(link)
    if (target?.kind === 'followPack') {
      const { aliasStore, client, state, followStore } = this
      const { previewLink } = FollowPackImporter
      const preview = await previewLink(target.pack, aliasStore.table, client, state, followStore.state)
      this.navigate('show', { kind: 'followPack', preview })
    } else if (target) {
      this.navigate('show', target.kind === 'match' ? { kind: 'event', id: target.id } : target)
    } else {
      const head = link.split(/[?#]/, 1)[0]!.slice(0, 60)
      this.seams.log?.(`Ignored a link Tallyfin does not read: ${head}`)
    }
  }

  /** A press on a notification or on one of its buttons. */
  handleToast(
    requestIdentifier: string,
    action: string | undefined,
    userInfo: Readonly<Record<string, string>>,
  ): void {
    if (this.stopped) return
    const { eventId, watchURL, detailsURL, clipURL, digest } = userInfo
    const details = { watchURL, detailsURL, clipURL, digest, requestIdentifier }
    this.actions.handle(
      action ?? defaultActionIdentifier,
      eventId,
      withoutUndefined({ ...details, weekTime: NotificationIDs.weekTime(userInfo) }),
    )
  }

  deliver(alert: ComposedAlert): void {
    this.notifier.deliver(alert)
  }

  /** What the system refused while it was not allowed is sent again. */
  async requestNotificationAuthorization(): Promise<void> {
    if (this.stopped || !(await this.notifier.requestAuthorization()) || this.stopped) return
    this.metrics.recordNotificationsGranted()
    this.resendNotifications()
    this.syncEngine.refreshNow()
  }

  private resendNotifications(): void {
    this.reminders.resendOnNextSync()
    this.syncEngine.resendRewardsOnNextSync()
  }

  // --- the system ---

  get system(): SystemFacts {
    return this.seams.system()
  }

  systemTimeZoneChanged(): void {
    if (this.stopped) return
    this.resendNotifications()
    this.syncEngine.refreshNow()
    void this.health.recheck()
    this.island.refresh()
    this.changed()
  }

  /** The displays, or how much may move on them. */
  systemLookChanged(): void {
    if (this.stopped) return
    this.coordinator.reduceMotionChanged()
    this.island.refresh()
  }

  get loginItemState(): LoginStatus {
    return this.seams.loginItems.status()
  }

  get loginItemsManagedByWindows(): boolean {
    return this.seams.loginItems.managedByWindows === true
  }

  openLoginItemsSettings(): void {
    this.seams.loginItems.openLoginItemsSettings()
  }

  setLaunchAtLogin(launchAtLogin: boolean): LaunchOutcome {
    const outcome = LaunchAtLogin.apply(this.seams.loginItems, launchAtLogin)
    const { settings } = this.settingsStore
    if (outcome.kind !== 'failed') this.settingsStore.settings = { ...settings, launchAtLogin }
    return outcome
  }

  // --- what others ask for ---

  refreshDiscord(): void {
    if (!this.stopped) this.discord.update(wantedPresence(this))
  }

  recordWeekViewed(): void {
    this.metrics.recordWeekViewed()
  }

  /** By match. A match's copy knows better than its follow, and that better than the record of its changes. */
  knownMatchStarts(): Record<string, number> {
    const watched = Object.entries(this.snapshotStore.state.changeWatch)
    const matches = [...this.followStore.events, ...Object.values(this.state.knownEvents)]
    return Object.fromEntries([
      ...watched.map(([id, { start }]) => [id, start] as const),
      ...matches.map(({ id, startTime }) => [id, startTime] as const),
    ])
  }

  // --- the score bar: what its pages, its shortcut and the tray ask for ---

  get scoreBar(): ScoreBarView {
    return this.bar.view
  }

  get scoreBarMode(): BarShows {
    return this.bar.presence.mode
  }

  /** What the shortcut and the tray's item would do now. */
  get scoreBarToggle(): BarTogglePlan {
    return this.bar.togglePlan
  }

  quickToggleScoreBar(): void {
    if (!this.stopped) this.bar.quickToggle()
  }

  setScoreBarMode(mode: BarShows): void {
    if (!this.stopped) this.bar.setMode(mode)
  }

  setHidesOverFullScreen(hides: boolean): void {
    if (!this.stopped) this.bar.setHidesOverFullScreen(hides)
  }

  showScoreBarThisTime(): void {
    if (!this.stopped) this.bar.showThisTime()
  }

  toggleScoreBarKeep(): void {
    if (!this.stopped) this.bar.toggleKeep()
  }

  scoreBarPeek(seconds: number): void {
    if (!this.stopped) this.bar.presence.peek(seconds)
  }

  /** Its window has come on screen. */
  scoreBarAppeared(): void {
    this.bar.presence.appeared()
  }

  scoreBarHover(isInside: boolean): void {
    if (this.stopped) return
    this.island.hover(isInside)
    this.bar.presence.hover(isInside)
  }

  /** A gesture or the menu begins or goes on, or has ended. */
  scoreBarBusy(kind: BusyKind, isOn: boolean): void {
    if (!this.stopped) this.bar.presence.busy(kind, isOn)
  }

  endScoreBarScene(): void {
    this.bar.endScene()
  }

  /** The scene's window has drawn its first frame. */
  scoreBarSceneStarted(presentationId: string): void {
    this.bar.sceneStarted(presentationId)
  }

  /** The bar's scale or its shortcut. */
  scoreBarQuickAccessChanged(): void {
    this.changed()
  }
}
