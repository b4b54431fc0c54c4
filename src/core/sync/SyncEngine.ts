import { secondsBetween } from '../base/instants'
import { withoutUndefined } from '../base/values'
import type { FeatureUse } from '../metrics/FeatureUse'
import { Phase } from '../model/Event'
import { fileShown, isScheduled } from '../snapshot/fileShown'
import { Cadence } from './Cadence'
import { type Pace, paceOf } from './Pace'
import { RefreshRun } from './refresh/RefreshRun'
import { defaultOptions, type SyncEngineOptions } from './SyncEngineOptions'
import type { SyncParts } from './SyncParts'
import { SyncTask } from './SyncTask'
import { Ticker } from './tick/Ticker'

/**
 * Asks the service about everything the person follows, tells the rest of the system what changed, sleeps for as
 * long as nothing can happen, and begins again. No failure ends it.
 */
export class SyncEngine {
  /** Runs after every tick, however it ended. */
  onTickCompleted?: () => void

  private readonly ticker: Ticker
  private readonly parts: SyncParts
  private loopRun?: SyncTask
  private loopTask?: Promise<void>
  /** Runs while there is no network. */
  private listWatch?: SyncTask
  private readonly tasksBeside = new Set<SyncTask>()
  private livePollingActive = false
  private online = true
  private asleep = false

  constructor(options: SyncEngineOptions) {
    this.ticker = new Ticker({ ...defaultOptions, ...withoutUndefined(options) })
    this.parts = this.ticker.parts
  }

  // --- the loop ---

  private async loop(task: SyncTask): Promise<void> {
    // Whoever starts the loop finishes first.
    await Promise.resolve()
    while (!task.isCancelled) {
      await this.ticker.guarded(() => this.ticker.tickIn(task))
      const begun = this.parts.now()
      // What is left to read comes until it is time to ask again what is live.
      if (this.ticker.hasMoreToRead && !task.isCancelled) {
        await this.ticker.guarded(() => this.ticker.readOn(task, this.pace().interval))
      }
      this.ticker.guardedNow(() => this.onTickCompleted?.())
      if (task.isCancelled) return
      let interval: number = Cadence.reminderWatchInterval
      this.ticker.guardedNow(() => {
        const pace = this.pace()
        interval = pace.interval
        this.setLivePolling(pace.keepsAwake)
      })
      const spent = Math.max(0, secondsBetween(this.parts.now(), begun))
      const rest = Math.max(0, interval - spent)
      try {
        await this.parts.sleeper.sleep(rest, Cadence.tolerance(rest), task.signal)
      } catch {
        return
      }
    }
  }

  /** One tick beside the loop. */
  async tick(): Promise<void> {
    await this.beside((task) => this.ticker.guarded(() => this.ticker.tickIn(task)))
  }

  private async beside(run: (task: SyncTask) => Promise<unknown>): Promise<void> {
    const task = new SyncTask()
    this.tasksBeside.add(task)
    try {
      await run(task)
    } finally {
      this.tasksBeside.delete(task)
    }
  }

  /** Seconds until the next tick, were one to end now. */
  currentInterval(): number {
    return this.pace().interval
  }

  /** The same, and whether the computer stays awake for it. */
  pace(): Pace {
    return paceOf(this.parts, this.ticker.source.isInDoubt)
  }

  private setLivePolling(isActive: boolean): void {
    if (isActive === this.livePollingActive) return
    this.livePollingActive = isActive
    this.parts.activity.setLivePolling(isActive)
  }

  // --- starting and stopping ---

  /** Does nothing while it runs, and while there is no network or the computer sleeps. */
  start(): void {
    if (this.loopTask || !this.online || this.asleep) return
    this.loopRun = new SyncTask()
    this.loopTask = this.loop(this.loopRun)
  }

  stop(): void {
    this.abandonRun()
    for (const task of this.tasksBeside) task.cancel()
    this.setLivePolling(false)
  }

  /** Ticks at once. A tick under way ends without effect where it waits. */
  refreshNow(): void {
    this.abandonRun()
    this.start()
    if (!this.isRunning && !this.asleep) void this.planAnew()
  }

  /** Without a network, too, what the person has changed reaches what is planned. */
  private async planAnew(): Promise<void> {
    await this.beside(async (task) => {
      // Whoever changes something finishes first.
      await Promise.resolve()
      if (!task.isCancelled) this.ticker.planAnew()
    })
  }

  private abandonRun(): void {
    this.loopRun?.cancel()
    this.loopRun = undefined
    this.loopTask = undefined
  }

  get isRunning(): boolean {
    return this.loopTask !== undefined
  }

  /** Settles when the running loop has ended. */
  get currentLoop(): Promise<void> | undefined {
    return this.loopTask
  }

  get isOnline(): boolean {
    return this.online
  }

  get isAsleep(): boolean {
    return this.asleep
  }

  handleOnlineChange(online: boolean): void {
    if (online === this.online) return
    this.online = online
    this.parts.state.isOffline = !online
    this.listWatch?.cancel()
    if (online) this.start()
    else {
      this.stop()
      this.listWatch = new SyncTask()
      void this.watchList(this.listWatch)
    }
  }

  /** Without a network, no tick comes to notice that the last list has grown old. */
  private async watchList(task: SyncTask): Promise<void> {
    const { state, sleeper } = this.parts
    const { reminderWatchInterval: interval } = Cadence
    while (state.liveNow.some(({ status }) => Phase.isInPlay(status.phase))) {
      try {
        await sleeper.sleep(interval, Cadence.tolerance(interval), task.signal)
      } catch {
        return
      }
      this.ticker.live.judgeList()
    }
  }

  handleWillSleep(): void {
    this.asleep = true
    this.stop()
  }

  handleDidWake(): void {
    this.asleep = false
    this.refreshNow()
  }

  /** The main window or the flyout shows, or neither does any longer. */
  setPopoverOpen(open: boolean): void {
    const { state, snapshot, now } = this.parts
    state.isPopoverOpen = open
    if (!open) return
    snapshot.update((stored) => {
      stored.lastLookedAt = now()
    })
    this.refreshNow()
  }

  // --- what others ask for ---

  /** Reads the recordings of these matches, beside the loop. */
  async refreshReplays(now: number, ids: readonly string[]): Promise<void> {
    await this.beside((task) =>
      this.ticker.replays.refreshReplays(new RefreshRun(this.parts, task), now, ids),
    )
  }

  clearWatchHistory(): void {
    this.ticker.shield.clearWatchHistory()
  }

  resendRewardsOnNextSync(): void {
    this.parts.rewards.resendOnNextSync()
  }

  /** This notification is shown now. Identifiers of others than scheduled ones don't matter. */
  noteShown(identifier: string): void {
    const { snapshot } = this.parts
    if (isScheduled(snapshot.state, identifier)) snapshot.update((state) => fileShown(state, identifier))
  }

  /** These notifications came due and were never shown: call it before the next tick. */
  noteMissed(identifiers: readonly string[]): void {
    const { reminders, rewards, digests } = this.parts
    for (const each of [reminders.due, rewards, digests]) each.noteMissed(identifiers)
  }

  get recordDigestFeature(): ((use: FeatureUse) => void) | undefined {
    return this.parts.digests.recordFeature
  }
  set recordDigestFeature(record: ((use: FeatureUse) => void) | undefined) {
    this.parts.digests.recordFeature = record
  }
}
