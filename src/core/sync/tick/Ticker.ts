import { DigestScheduler } from '../../digest/DigestScheduler'
import { RewardScheduler } from '../../rewards/RewardScheduler'
import { ClashPlanner } from '../../shield/ClashPlanner'
import { ChangeNotices } from '../changes/ChangeNotices'
import { describe, isCancellation } from '../failures'
import { KnownMatches } from '../KnownMatches'
import { type LiveAnswer, LiveRead } from '../live/LiveRead'
import { AliasRefresh } from '../refresh/AliasRefresh'
import { CatalogueRefresh } from '../refresh/CatalogueRefresh'
import { LineupRefresh } from '../refresh/LineupRefresh'
import { ReferenceRefresh } from '../refresh/ReferenceRefresh'
import type { Refresh } from '../refresh/Refresh'
import { RefreshRun } from '../refresh/RefreshRun'
import { ReminderWatch } from '../refresh/ReminderWatch'
import { ReplayRefresh } from '../refresh/ReplayRefresh'
import { RewardRefresh } from '../refresh/RewardRefresh'
import { ServiceReader } from '../refresh/ServiceReader'
import { ShortHorizonRefresh } from '../refresh/ShortHorizonRefresh'
import { ShieldDuties } from '../ShieldDuties'
import { SourceSwitch } from '../SourceSwitch'
import type { SyncDeps } from '../SyncEngineOptions'
import type { SyncParts } from '../SyncParts'
import type { SyncTask } from '../SyncTask'
import { detectMoments, sendAlerts, sendCatchUpNotes, takeAnswer } from './answerSteps'
import { presentMoments, saveSnapshot, showState, streamWindowTick } from './closingSteps'
import {
  findScheduleMoments,
  guideMatchNight,
  keepCatchUpCopies,
  planDigests,
  planReminders,
  planRewards,
  recordReminders,
  ringAlarms,
  runShortcuts,
} from './planningSteps'
import { Tick, type TickStep } from './Tick'

/** What follows the live read, in this order. */
const steps: readonly TickStep[] = [
  sendAlerts,
  sendCatchUpNotes,
  detectMoments,
  takeAnswer,
  findScheduleMoments,
  keepCatchUpCopies,
  planReminders,
  ringAlarms,
  runShortcuts,
  guideMatchNight,
  planRewards,
  planDigests,
  recordReminders,
  saveSnapshot,
  showState,
  streamWindowTick,
  presentMoments,
]

/** Goes through one tick: reads what is due, asks what is live, and hands every change on. */
export class Ticker {
  readonly parts: SyncParts
  readonly shield: ShieldDuties
  readonly live: LiveRead
  readonly replays: ReplayRefresh
  readonly source: SourceSwitch
  private readonly reference: ReferenceRefresh
  /** In the order in which a tick reads them. */
  private readonly refreshes: readonly Refresh[]
  /** Whether the last tick had no time for all that is due. */
  hasMoreToRead = false
  /** The matches of the last live answer that was taken in. */
  private lastLiveIds: ReadonlySet<string> = new Set()

  constructor(deps: SyncDeps) {
    const { notifier, systemTimeZone } = deps
    this.source = new SourceSwitch(deps, () => {
      this.live.forgetFootball()
      lineups.forgetFootball()
      this.reference.makeDue()
      shortHorizon.makeDue()
      catalogue.makeDue()
      aliases.makeDue()
    })
    const parts: SyncParts = {
      ...deps,
      service: new ServiceReader(deps, this.source),
      matches: new KnownMatches(deps),
      changes: new ChangeNotices(deps),
      rewards: new RewardScheduler({ notifier, systemTimeZone }),
      digests: new DigestScheduler({ notifier }),
    }
    this.parts = parts
    this.shield = new ShieldDuties(parts)
    this.live = new LiveRead(parts)
    this.replays = new ReplayRefresh(parts)
    this.reference = new ReferenceRefresh(parts)
    const shortHorizon = new ShortHorizonRefresh(parts)
    const catalogue = new CatalogueRefresh(parts)
    const aliases = new AliasRefresh(parts)
    const lineups = new LineupRefresh(parts)
    this.refreshes = [
      this.reference,
      new RewardRefresh(parts),
      shortHorizon,
      new ReminderWatch(parts),
      catalogue,
      aliases,
      this.replays,
      lineups,
    ]
  }

  async tickIn(task: SyncTask): Promise<void> {
    const now = this.parts.now()
    this.parts.service.requestsThisTick = 0
    this.shield.clearShieldedScoreAlerts()
    this.live.judgeList()
    const { spell } = this.live.outages
    await this.refresh(new RefreshRun(this.parts, task, spell))
    if (task.isCancelled) return
    const answer = await this.live.read(task, now)
    if (task.isCancelled) return
    // What failed while the service was down is due at once.
    if (spell.service === 'wellAgain') this.hasMoreToRead = true
    this.handOn(now, answer)
  }

  /** For so many seconds, reads what the last tick had no time for. What is live isn't asked. */
  async readOn(task: SyncTask, seconds: number): Promise<void> {
    const now = this.parts.now()
    await this.refresh(new RefreshRun(this.parts, task, this.live.outages.spell, seconds))
    if (!task.isCancelled) this.handOn(now)
  }

  /** A tick without any question to the service. */
  planAnew(): void {
    this.reference.listPages()
    this.shield.clearShieldedScoreAlerts()
    this.handOn(this.parts.now())
  }

  private async refresh(run: RefreshRun): Promise<void> {
    for (const refresh of this.refreshes) {
      if (run.task.isCancelled) return
      await this.guarded(() => refresh.runIfDue(run))
    }
    this.hasMoreToRead = run.isCutShort
  }

  private handOn(now: number, answer?: LiveAnswer): void {
    // What came due is shown or missed before anybody plans on.
    this.guardedNow(() => this.parts.notifier.wake?.())
    // Nothing waits from here on, so nobody else sees or changes the stores halfway.
    this.tidy(now)
    if (answer) this.guardedNow(() => this.parts.changes.observeStops(answer.current, now))
    const tick = Tick.begin(this.parts, now, answer, this.lastLiveIds)
    if (answer) this.lastLiveIds = answer.liveIds
    // A step that fails doesn't keep the others from running, least of all from saving what was sent.
    for (const step of steps) this.guardedNow(() => step(tick, this.parts))
  }

  private tidy(now: number): void {
    const { settings, state, matches } = this.parts
    settings.pruneWatched(now)
    settings.dropClashPicks(ClashPlanner.stalePicks(matches.all, settings.settings.clashPicks))
    state.dropExpiredReplays(now)
    matches.forgetUnawaited(now)
  }

  /** A failure is logged and stays where it happened. */
  async guarded(run: () => Promise<void>): Promise<void> {
    try {
      await run()
    } catch (error) {
      this.report(error)
    }
  }

  guardedNow(run: () => void): void {
    try {
      run()
    } catch (error) {
      this.report(error)
    }
  }

  private report(error: unknown): void {
    if (!isCancellation(error)) this.parts.log(`Sync tick failed: ${describe(error)}`)
  }
}
