import { Emitter } from '../base/Emitter'
import { sameValue } from '../base/values'
import type { Schedule } from '../desktop/timers'
import { MomentKind } from '../moments/MomentKind'
import { MomentLedger } from '../moments/MomentLedger'
import { ScoresVisibility } from '../shield/ScoresVisibility'
import type { SnapshotStore } from '../snapshot/SnapshotStore'
import { ActivePresentation, type SceneSurface } from './ActivePresentation'
import { AnimationRegistry } from './AnimationRegistry'
import { type BacklogBadge, BacklogPlan, type BacklogSummary, type CatchUpSummary } from './BacklogPlan'
import { DeadlineTimer } from './DeadlineTimer'
import { GoalChains } from './GoalChains'
import { PolicyDecision, type SceneMode } from './MomentPolicy'
import { type MomentPresenter, PresenterDriver } from './MomentPresenter'
import { type AcceptedMoment, PresentationEntry } from './PresentationEntry'
import { PresentationQueue } from './PresentationQueue'
import { type ConditionSources, SceneConditions } from './SceneConditions'
import { newScene } from './scenes'
import { designedLength, WaitingScenes } from './WaitingScenes'

export interface CoordinatorDeps extends ConditionSources {
  readonly snapshot: Pick<SnapshotStore, 'update'>
  readonly now: () => number
  readonly schedule: Schedule
  /** Tells a screen reader of a scene that begins. */
  readonly announce: (entry: PresentationEntry, spoilerSafe: boolean) => void
  /** Whether the system asks for no motion. */
  readonly readReduceMotion: () => boolean
}

/** Plays the scenes one at a time, and decides each anew whenever something that it depends on changes. */
export class PresentationCoordinator {
  private readonly queue = new PresentationQueue()
  private readonly chains = new GoalChains()
  private readonly conditions: SceneConditions
  private current?: ActivePresentation
  private waiting = WaitingScenes.none
  private catchUp?: CatchUpSummary
  /** The newest arrival that could play when it came. */
  private cueId?: string
  /** The match under the pointer. */
  private heldEventId?: string
  /** The presentation whose first frame was drawn. */
  private firstFrameId?: string

  private readonly timer: DeadlineTimer
  private readonly driver = new PresenterDriver(
    () => (this.current?.notch.kind === 'started' ? this.current : undefined),
    () => this.backlog,
  )
  private readonly changes = new Emitter()
  /** Whether there is something to tell the listeners. */
  private changed = false
  private stopObserving?: () => void

  constructor(private readonly deps: CoordinatorDeps) {
    this.conditions = new SceneConditions(deps, deps.readReduceMotion())
    this.timer = new DeadlineTimer(deps, (now) => this.tick(now))
  }

  /** Observes what scenes depend on, once; gives back the function that stops it. */
  start(): () => void {
    this.stopObserving ??= this.observe()
    return this.stopObserving
  }

  private observe(): () => void {
    const { settings, follows, state } = this.deps
    const removers = [settings, follows, state].map((source) => source.onChange(() => this.policyChanged()))
    return () => {
      for (const remove of removers) remove()
      this.stopObserving = undefined
    }
  }

  /** The listener runs after every change of what is published here. */
  onChange(listener: () => void): () => void {
    return this.changes.on(listener)
  }

  setPresenter(presenter: MomentPresenter | undefined): void {
    this.driver.attach(presenter)
  }

  // --- what is published ---

  get active(): ActivePresentation | undefined {
    return this.current
  }

  /** How many waiting scenes would play if they started now. */
  get badgeCount(): number {
    return this.waiting.badgeCount
  }

  get backlog(): BacklogBadge | undefined {
    return this.badgeCount === 0
      ? undefined
      : BacklogPlan.badge(this.waiting, this.deps.settings.effective.spoilerMode)
  }

  /** The one line on what the person missed. */
  get summary(): BacklogSummary | undefined {
    const settings = this.deps.settings.effective
    const scenesPlay = settings.animationsEnabled && ScoresVisibility.make(settings).playsScenes
    return BacklogPlan.summary(this.catchUp, this.waiting.overload, scenesPlay, settings.animationMode)
  }

  // --- moments ---

  accept(accepted: readonly AcceptedMoment[], now: number): void {
    const moments = accepted.map(({ moment }) => moment)
    this.chains.add(moments, this.heldEntries)
    const others = this.updateActiveInPlace(accepted, now)
    const { disabledAnimationKeys } = this.deps.settings.settings
    const { added, interrupt } = this.queue.enqueue(
      others,
      this.current?.presentation.entry.momentIds ?? [],
      (key) => !AnimationRegistry.isKeyDisabled(key, disabledAnimationKeys),
      now,
    )
    const decide = this.conditions.at(now)
    this.cueId = added.findLast((entry) => PolicyDecision.plays(decide(entry)))?.id ?? this.cueId
    this.reconcileScores()
    if (interrupt) {
      this.finishActive()
      const decision = decide(interrupt)
      if (PolicyDecision.plays(decision)) this.begin(interrupt, 'full', decision, now)
    }
    this.startNext(now)
    this.mirror(now)
  }

  /** Another player to credit changes the scene that plays. Gives back the moments that don't do that. */
  private updateActiveInPlace(accepted: readonly AcceptedMoment[], now: number): readonly AcceptedMoment[] {
    const { current } = this
    if (!current) return accepted
    const { entry } = current.presentation
    const isUpdate = ({ moment }: AcceptedMoment) =>
      moment.isDetailUpdate &&
      moment.key.kind === entry.key.kind &&
      !MomentKind.isCorrection(entry.key.kind) &&
      entry.momentIds.some((id) => id === moment.supersedesMomentId)
    const updates = accepted.filter(isUpdate)
    if (updates.length === 0) return accepted
    this.redecide(
      ActivePresentation.withEntry(current, updates.reduce(PresentationEntry.recredited, entry)),
      now,
    )
    return accepted.filter((pair) => !updates.includes(pair))
  }

  /** Gives the goals that came before their score the score they made, once their match has reached it. */
  private reconcileScores(): void {
    for (const goal of this.chains.takeCounted(this.deps.state.knownEvents)) {
      const settle = (entry: PresentationEntry) => GoalChains.settled(entry, goal)
      this.queue.update(settle)
      const { current } = this
      if (current) this.setActive(ActivePresentation.withEntry(current, settle(current.presentation.entry)))
    }
  }

  private get heldEntries(): PresentationEntry[] {
    return [...(this.current ? [this.current.presentation.entry] : []), ...this.queue.pending]
  }

  // --- the scene that plays ---

  /** Takes scenes from the queue until one may play; those before it are gone for good. */
  private startNext(now: number): void {
    const { conditions, queue } = this
    if (this.current || queue.pending.length === 0) return
    const decide = conditions.at(now)
    const heldEventId = conditions.playsOnNotch ? this.heldEventId : undefined
    queue.config.compactUnderLoad = this.deps.settings.settings.compactUnderLoad
    while (!this.current) {
      const next = queue.next(heldEventId, designedLength)
      if (!next) return
      const decision = decide(next.entry, next.mode)
      if (PolicyDecision.plays(decision)) this.begin(next.entry, next.mode, decision, now)
    }
  }

  private begin(entry: PresentationEntry, mode: SceneMode, decision: PolicyDecision, now: number): void {
    const { snapshot, announce } = this.deps
    const presentation = newScene(entry, decision, this.conditions.sources(entry), now)
    // First of all, so that nothing is ever drawn of which the ledger doesn't know.
    snapshot.update(({ moments }) => MomentLedger.markStarted(moments, entry.id))
    this.firstFrameId = undefined
    this.setActive(ActivePresentation.begin(presentation, mode, decision))
    announce(entry, decision.spoilerSafe)
  }

  private redecide(active: ActivePresentation, now: number): void {
    const { entry } = active.presentation
    const decision = this.conditions.at(now)(entry, active.mode)
    const sources = this.conditions.sources(entry)
    this.continueWith(ActivePresentation.redecided(active, decision, sources, now), now)
  }

  /** A scene that no surface plays any longer makes room for the next. */
  private continueWith(active: ActivePresentation | undefined, now: number): void {
    if (active && ActivePresentation.isPlaying(active)) {
      this.setActive(active)
    } else {
      this.finishActive()
      this.startNext(now)
    }
  }

  private setActive(active: ActivePresentation): void {
    if (this.current && sameValue(active, this.current)) return
    this.current = active
    this.changed = true
  }

  private finishActive(): void {
    this.changed ||= this.current !== undefined
    this.current = undefined
  }

  /** Ends the scene when its time is up. One that began later than now began before the clock was set back. */
  tick(now: number): void {
    const { current } = this
    const isOver = current && (now >= current.deadline || now < current.presentation.startedAt)
    if (isOver) this.dismissActive(now)
    else this.timer.sync(current)
  }

  dismissActive(now: number): void {
    this.finishActive()
    this.startNext(now)
    this.mirror(now)
  }

  /** A surface has played the scene to its end. */
  surfaceFinished(surface: SceneSurface, presentationId: string, now: number): void {
    const current = this.activeNamed(presentationId)
    if (!current) return
    this.continueWith(ActivePresentation.finished(current, surface), now)
    this.mirror(now)
  }

  // --- what the score bar reports and asks for ---

  /** While the pointer rests on a match, other matches' scenes wait. */
  holdNotch(eventId: string | undefined, now: number): void {
    if (eventId === this.heldEventId) return
    this.heldEventId = eventId
    if (this.current) return
    this.startNext(now)
    this.mirror(now)
  }

  /** Asks to keep a scene until then. One that others wait for isn't kept. */
  extendHold(presentationId: string, until: number, now: number): void {
    const current = this.activeNamed(presentationId)
    if (!current || this.badgeCount > 0) return
    this.setActive(ActivePresentation.held(current, until, now))
    this.publish()
  }

  notchFirstFrame(presentationId: string, at: number): void {
    const current = this.activeNamed(presentationId)
    if (!current || this.firstFrameId === presentationId) return
    this.firstFrameId = presentationId
    this.setActive(ActivePresentation.drawnFrom(current, at))
    this.publish()
  }

  private activeNamed(presentationId: string): ActivePresentation | undefined {
    return this.current?.presentation.entry.id === presentationId ? this.current : undefined
  }

  // --- what scenes depend on ---

  get menuAvailable(): boolean {
    return this.conditions.menuAvailable
  }
  set menuAvailable(isAvailable: boolean) {
    this.change('menuAvailable', isAvailable)
  }

  /** Whether the score bar can draw at all. */
  get notchAvailable(): boolean {
    return this.conditions.notchAvailable
  }
  set notchAvailable(isAvailable: boolean) {
    this.change('notchAvailable', isAvailable)
  }

  /** The matches whose scenes stay off the score bar. */
  get notchHiddenEventIds(): ReadonlySet<string> {
    return this.conditions.notchHiddenEventIds
  }
  set notchHiddenEventIds(ids: ReadonlySet<string>) {
    this.change('notchHiddenEventIds', new Set(ids))
  }

  reduceMotionChanged(): void {
    this.conditions.reduceMotion = this.deps.readReduceMotion()
    this.policyChanged()
  }

  private change<Name extends 'menuAvailable' | 'notchAvailable' | 'notchHiddenEventIds'>(
    name: Name,
    value: SceneConditions[Name],
  ): void {
    if (sameValue(value, this.conditions[name])) return
    this.conditions[name] = value
    this.policyChanged()
  }

  policyChanged(): void {
    const now = this.deps.now()
    this.dropUnwanted(now)
    this.reconcileScores()
    if (this.current) this.redecide(this.current, now)
    else this.startNext(now)
    this.mirror(now)
  }

  /** Waiting scenes that nothing wants any longer go at once; those held back otherwise may yet play. */
  private dropUnwanted(now: number): void {
    const decide = this.conditions.at(now)
    for (const entry of this.queue.pending) {
      const { notch } = decide(entry)
      const disposition = notch.kind === 'suppressed' ? notch.disposition : undefined
      if (disposition === 'noReason' || disposition === 'belowLevel')
        this.queue.cancelMoments(entry.momentIds)
    }
  }

  // --- what was missed ---

  /** So many moments passed while nobody was there: one line tells of them. */
  acceptCatchUp(count: number, now: number): void {
    this.setCatchUp({ count, since: now })
  }

  /** Closes the line on screen. Where none is drawn, nothing may wait behind it for a later switch. */
  dismissSummary(): void {
    const shown = this.summary && BacklogPlan.shownSummary(this.catchUp, this.waiting.overload)
    if (shown !== 'overload') this.setCatchUp(undefined)
    if (shown === 'catchUp') return
    this.queue.clearOverload()
    this.mirror(this.deps.now())
  }

  private setCatchUp(summary: CatchUpSummary | undefined): void {
    if (sameValue(summary, this.catchUp)) return
    this.catchUp = summary
    this.changed = true
    this.notify()
  }

  // --- telling everybody ---

  private mirror(now: number): void {
    const waiting = WaitingScenes.of(this.queue, this.conditions.at(now), this.current && this.cueId)
    if (!sameValue(waiting, this.waiting)) {
      this.waiting = waiting
      this.changed = true
    }
    this.publish()
  }

  private publish(): void {
    this.timer.sync(this.current)
    this.driver.drivePresenter()
    this.notify()
  }

  /** A listener may cause the next change, which is told before this returns. */
  private notify(): void {
    if (!this.changed) return
    this.changed = false
    this.changes.emit()
  }
}
