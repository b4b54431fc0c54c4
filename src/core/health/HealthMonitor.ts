/*
 * Keeps a list of current issues by joining slow system readings with settings, snapshot and sync
 * state that are looked up afresh at each evaluation. A full check runs every 900 seconds and
 * after each completed fix; it stores its readings, evaluates them and tells the listeners.
 * Between checks, reevaluate works from the stored readings, and it does nothing until there are
 * some. Listeners get no data with an event and read the list, the time of the check and the
 * message from the getters.
 */
import type { LaunchOutcome } from '../app/LaunchAtLogin'
import { Emitter } from '../base/Emitter'
import { sameValue, withoutUndefined } from '../base/values'
import type { LoginStatus } from '../desktop/LoginItemService'
import type { NotificationState } from '../desktop/NotificationState'
import type { Sleeper } from '../desktop/timers'
import type { AppSettings } from '../settings/AppSettings'
import type { SettingsStore } from '../settings/SettingsStore'
import { settingsTimeZone } from '../settings/settingsTimeZone'
import { HealthDismissals } from '../snapshot/HealthDismissals'
import type { SnapshotStore } from '../snapshot/SnapshotStore'
import type { CopyPlatform } from '../text/copyPlatform'
import type { ClockStyle } from '../time/ClockStyle'
import { HealthCheck } from './HealthCheck'
import type { AlarmHealth } from './HealthInput'
import type { HealthFix, HealthIssue } from './HealthIssue'

interface Options {
  /** None of them fails. */
  readers: {
    notifications(): Promise<NotificationState>
    /**
     * Unlike the two readers that return promises, this one and those for the zone, the alarm and
     * the clock run at every evaluation, also between checks, so their answers are never stored.
     */
    login(): LoginStatus
    calendarAccess(): Promise<string>
    deviceZone(): string
    alarm?(): AlarmHealth | undefined
    clock?(): ClockStyle
  }
  actions: {
    requestNotifications(): Promise<unknown>
    openNotificationSettings(): void
    registerLogin(): LaunchOutcome
    openLoginItems(): void
    requestCalendar(): Promise<unknown>
    openCalendarPrivacy(): void
    retrySync(): void
  }
  settings: Pick<SettingsStore, 'settings'>
  /**
   * Read anew at each evaluation, so the owner can keep changing the object. An undefined
   * lastError stands for no failure.
   */
  state: { readonly updatedAt?: number; readonly lastError?: string; readonly isOffline: boolean }
  snapshot: Pick<SnapshotStore, 'state' | 'update'>
  calendarWanted: () => boolean
  sleeper: Sleeper
  now: () => number
  platform: CopyPlatform
  log?: (line: string) => void
}

/** What was read of the system at a check. */
interface Readings {
  notifications: NotificationState
  calendarAccess: string
}

/** Seconds. */
const recheckInterval = 900

/** Keeps the health check current, and runs the fixes that the person presses. */
export class HealthMonitor {
  private current: readonly HealthIssue[] = []
  /**
   * Set by a full check alone. An evaluation from stored readings leaves it, since the system
   * wasn't read.
   */
  private checkedAt: number | undefined
  private message: string | undefined

  /** The last look at which nothing had failed. */
  private wellAt: number
  private readonly changes = new Emitter()
  private isStarted = false
  /**
   * The number of the latest check begun, by which an older one notices that it was overtaken.
   */
  private checks = 0
  private readings: Readings | undefined

  constructor(private readonly options: Options) {
    // Gives an error at the very first look a moment to count from, so it isn't told as
    // unreachable at once.
    this.wellAt = options.now()
  }

  get issues(): readonly HealthIssue[] {
    return this.current
  }

  /** When the system was last read. */
  get lastChecked(): number | undefined {
    return this.checkedAt
  }

  /** What the last fix has to say. */
  get fixMessage(): string | undefined {
    return this.message
  }

  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  /** Checks now and every 15 minutes, until the program stops. */
  start(): void {
    if (this.isStarted) return
    this.isStarted = true
    // Nobody awaits the loop, which is fine because run catches its own errors.
    void this.run()
  }

  /** Reads the system again. A check that fails is logged, and leaves what the last one found. */
  async recheck(): Promise<void> {
    try {
      await this.check()
    } catch (failure) {
      this.options.log?.(`Checking the reminders failed: ${failure}`)
    }
  }

  /** An answer that a newer check has overtaken is dropped. */
  private async check(): Promise<void> {
    this.checks += 1
    // Two checks may overlap at the awaits below. The first holds 1, the second raises the counter
    // to 2, and the first then finds 1 against 2 and stops before it writes anything.
    const check = this.checks
    const notifications = await this.options.readers.notifications()
    const calendarAccess = await this.options.readers.calendarAccess()
    if (check !== this.checks) return
    // Stored before the evaluation, so that even if that throws, reevaluate has readings to try
    // again with.
    this.readings = { notifications, calendarAccess }
    const now = this.options.now()
    this.current = this.evaluate(this.readings, now)
    this.checkedAt = now
    // Emits even when the list is the same, because the time of the last check has moved.
    this.changes.emit()
  }

  /** Looks again at everything that needs no reading of the system. */
  reevaluate(): void {
    if (!this.readings) return
    let issues: HealthIssue[]
    try {
      issues = this.evaluate(this.readings, this.options.now())
    } catch {
      // The next check tells the log of it, and not every tick.
      return
    }
    // Each evaluation builds a new array, so only a comparison by value can tell whether something
    // changed. It covers the texts too: a title going from 9 to 10 days counts as a change.
    if (sameValue(issues, this.current)) return
    this.current = issues
    this.changes.emit()
  }

  /**
   * The old message goes first, so it can't outlast the next press. The check at the end brings
   * the list up to date, and its event is also what tells listeners of a new message.
   */
  async fix(fix: HealthFix): Promise<void> {
    this.message = undefined
    await this.fixes[fix]()
    await this.recheck()
  }

  private readonly fixes: Record<HealthFix, () => unknown> = {
    askNotifications: () => this.options.actions.requestNotifications(),
    openNotificationSettings: () => this.options.actions.openNotificationSettings(),
    openLoginItems: () => this.options.actions.openLoginItems(),
    registerLogin: () => this.registerLogin(),
    askCalendar: () => this.options.actions.requestCalendar(),
    openCalendarPrivacy: () => this.options.actions.openCalendarPrivacy(),
    // Taking timeZoneId out of the copy removes the key itself, so no zone is chosen any more.
    useDeviceZone: () => this.changeSettings(({ timeZoneId, ...others }) => others),
    keepZone: () => this.keepZone(),
    // The action returns nothing to wait for, so the check that follows may run before the sync
    // has an answer.
    retryNow: () => this.options.actions.retrySync(),
    // The end of the gap serves as its identity, the same value that the missed window check
    // compares.
    dismissMissedWindow: () => this.dismiss({ missedWindowEnd: this.options.snapshot.state.planningGap?.to }),
    dismissSleepNote: () => this.dismiss({ sleepNoteSeen: true }),
  }

  private registerLogin(): void {
    const outcome = this.options.actions.registerLogin()
    if (outcome.kind !== 'applied') this.message = outcome.message
    // The setting follows the wish, not the final state: it is turned on for "applied" and also
    // while approval is pending. Only "failed" leaves it alone.
    if (outcome.kind !== 'failed') this.changeSettings((settings) => ({ ...settings, launchAtLogin: true }))
  }

  private keepZone(): void {
    const { timeZoneId } = this.options.settings.settings
    if (timeZoneId === undefined) return
    // The order of the zones must match the one in the zone check, settings first, or the stored
    // pair would not be recognised.
    this.dismiss({ keptZones: HealthDismissals.zonePair(timeZoneId, this.options.readers.deviceZone()) })
  }

  private changeSettings(change: (settings: AppSettings) => AppSettings): void {
    this.options.settings.settings = change(this.options.settings.settings)
  }

  private dismiss(dismissed: Partial<HealthDismissals>): void {
    this.options.snapshot.update((state) => {
      // The new values are laid over the earlier ones, so dismissing one thing keeps the others
      // dismissed.
      state.healthDismissals = withoutUndefined({ ...state.healthDismissals, ...dismissed })
    })
  }

  private async run(): Promise<void> {
    try {
      for (;;) {
        // A failed check doesn't end the loop, since recheck catches it. What reaches the catch
        // below comes from the sleep.
        await this.recheck()
        await this.options.sleeper.sleep(recheckInterval, 60)
      }
    } catch {
      // The program stops.
    }
  }

  private evaluate({ notifications, calendarAccess }: Readings, now: number): HealthIssue[] {
    const { readers, state, snapshot, calendarWanted, platform } = this.options
    const { settings } = this.options.settings
    const { lastPlannedAt, planningGap, healthDismissals } = snapshot.state
    // Must happen before the input is built, as launchedAt takes this value. While nothing fails
    // it moves along with each look; once an error appears it stands still, and the 1800 seconds
    // of patience count from there if the service has never answered.
    if (state.lastError === undefined) this.wellAt = now
    return HealthCheck.evaluate({
      notifications,
      timeSensitiveInApp: settings.timeSensitive,
      login: readers.login(),
      launchAtLoginSetting: settings.launchAtLogin,
      calendarWanted: calendarWanted(),
      calendarAccess,
      settingsZoneId: settings.timeZoneId,
      deviceZone: readers.deviceZone(),
      timeZone: settingsTimeZone(settings, () => readers.deviceZone()),
      now,
      updatedAt: state.updatedAt,
      launchedAt: this.wellAt,
      hasError: state.lastError !== undefined,
      isOffline: state.isOffline,
      lastPlannedAt,
      planningGap,
      dismissals: healthDismissals,
      alarm: readers.alarm?.(),
      clock: readers.clock?.(),
      platform,
    })
  }
}
