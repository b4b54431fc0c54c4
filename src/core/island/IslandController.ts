/*
 * Turns live matches, followed fixtures, settings, hides, the pointer and the coordinator's scenes
 * into one drawing on the surface. A pass works out the candidates, settles the hides, tells the
 * coordinator, feeds the model, then draws and sets the wake that runs the next pass. The model
 * holds what is shown, and clicks, the menu and the quick toggle read it from there. The
 * coordinator may start a pass while one is running, so fields that prevent repeats are set before
 * it is told anything. Listening begins with start() and ends with stop().
 */
import { adding, earliest } from '../base/instants'
import { sameValue } from '../base/values'
import { FeatureUse } from '../metrics/FeatureUse'
import type { Event } from '../model/Event'
import { intlSystemTimeZone } from '../settings/settingsTimeZone'
import { ShieldControls } from '../shield/ShieldControls'
import { StreamTarget } from '../stream/StreamTarget'
import { IslandControllerLogic, type QuickToggle } from './IslandControllerLogic'
import { IslandCycle } from './IslandCycle'
import { IslandMenu, type IslandMenuActions, type IslandMenuItem } from './IslandMenu'
import { IslandModel, IslandSettings } from './IslandModel'
import { type IslandPlacement, IslandScreens } from './IslandScreens'
import { type IslandScene, IslandState } from './IslandState'
import { IslandView } from './IslandView'
import type { IslandControllerDeps } from './islandSeams'
import { KeptContents } from './KeptContents'

/**
 * These hides can hold side by side: hideBy() changes the ones it is given and keeps the rest.
 */
interface Hides {
  /** The end of "Hide for 1 hour" or "Hide for today". */
  until?: number
  /**
   * Ends when the toggle shows the bar, and earlier once the bar is off or has nothing to draw.
   */
  untilShown: boolean
  /**
   * Kept while the bar is off and after a match has ended; quickToggle() is what clears it.
   */
  eventIds: ReadonlySet<string>
}

/**
 * Serves as the start and as the reset. Sharing it works because hides are replaced and never
 * changed in place.
 */
const noHides: Hides = { untilShown: false, eventIds: new Set() }

/**
 * Decides what the score bar shows, in one pass that runs whenever anything it reads may have changed.
 * The hides live here alone: a restart shows the bar.
 */
export class IslandController {
  /** Told each use of a feature that is counted. */
  recordFeature: (use: FeatureUse) => void = () => {}

  private readonly model = new IslandModel()
  private readonly contents = new KeptContents()
  /** The scene the model was last told to show. */
  private presentedId?: string
  /** The scene that ended here: never shown again, even while the coordinator still lists it. */
  private finishedId?: string
  /**
   * The match featured by the last pass, from which featuredSteps() leads over to the new one.
   */
  private lastAppliedEventId?: string
  private cycle = IslandCycle.start
  /**
   * Kept from the pass, because armWake() also runs after a pointer move, when no candidates are
   * at hand.
   */
  private candidateCount = 0
  /** The match that the pointer keeps on the bar. */
  private hoverEventId?: string
  /**
   * The instant at which a hold was last asked for, not the one it was asked to last until; it
   * spaces the requests.
   */
  private lastHoldRequest?: number
  private kickoffBoundary?: number
  private lastRefresh = Number.NEGATIVE_INFINITY
  /**
   * Undefined while a hide holds or no display is chosen.
   */
  private placement?: IslandPlacement

  private hides = noHides
  /** What the bar would show if no match were hidden. */
  private waitingEventIds: readonly string[] = []

  /**
   * Does nothing at first, so it can be called whether or not a wake is set.
   */
  private cancelWake = () => {}
  private stopObserving: (() => void)[] = []

  constructor(private readonly deps: IslandControllerDeps) {}

  start(): void {
    const { settings, follows, streamWindow } = this.deps
    const refresh = () => this.refresh()
    // A single slot, not a list of listeners, so stopping means emptying it by hand.
    streamWindow.onChange = refresh
    this.stopObserving = [
      settings.onChange(refresh),
      follows.onChange(refresh),
      () => {
        streamWindow.onChange = undefined
      },
    ]
    this.refresh()
  }

  stop(): void {
    // Emptying the list while taking it over leaves a second stop() nothing to undo.
    for (const stop of this.stopObserving.splice(0)) stop()
    this.cancelWake()
  }

  get state(): IslandState {
    return this.model.state
  }

  // --- the pass ---

  refresh(now: number = this.deps.now()): void {
    const { settings, screens, streamWindow } = this.deps
    const current = settings.effective
    const view = new IslandView(this.deps, current, now)
    const { artworkKinds, playerStatus, registry } = this.deps.state
    // What a content depends on besides its event. Contents are kept between passes, so anything
    // more that view.content() comes to read belongs here too, or the bar could go on showing old
    // text.
    this.contents.begin([settings.settings, this.deps.follows.state, artworkKinds, playerStatus, registry])
    const content = (event: Event) => this.contents.content(event, () => view.content(event))

    const followed = view.followed()
    // Hidden fixtures go before one is picked, so hiding the nearest lets the one after it be
    // counted down to.
    const next = IslandControllerLogic.unhidden(followed, this.hides.eventIds)
    const countdownContent = view.countdown(next)
    const kickoffContent = view.kickoffDue(next)
    this.kickoffBoundary = IslandControllerLogic.nextKickoffBoundary(next, now)
    // A start that is counted down to or due can take the bar from a match at rest, so
    // candidates() has to be told of it.
    const isStartAwaited = Boolean(countdownContent || kickoffContent)
    const candidates = view.candidates(streamWindow.openEventId, this.hides.eventIds, isStartAwaited)
    this.candidateCount = candidates.length
    this.waitingEventIds = this.waitingIds(view, followed)

    // Comes before the hides are read, so a timed hide that ends now is gone in this same pass and
    // the bar shows at once.
    this.endHides(candidates.length > 0 || isStartAwaited, current.islandEnabled, now)
    const { until, untilShown } = this.hides
    const isHidden = untilShown || until !== undefined
    const placement = isHidden ? undefined : IslandScreens.choose(screens(), current.islandDisplay)

    // Whatever the coordinator is told may run a whole pass, so what the model shows now is read first.
    const holding = this.isHeld
    const sceneEventId = this.scene?.entry.eventId
    this.tellCoordinator(placement)
    // Before tick(), which may end the scene by its deadline: the coordinator would then get a
    // report on a scene it has already left.
    this.leaveAbandonedScene(now)
    this.model.tick(now)

    // holding dates from before tick(), so the pass in which a scene ends still counts as held.
    const featured = this.rotate(candidates, sceneEventId, holding, now)
    // Measured over all candidates, so the bar keeps its width when the turn passes from 12–0 to
    // 0–0.
    const wing = IslandControllerLogic.sharedWing(candidates.map(content))
    // A step without a match is applied too, leaving the model only the countdown and the due
    // start to show.
    for (const event of this.featuredSteps(featured)) {
      const shownContent = event && IslandControllerLogic.sharing(content(event), wing)
      const input = { placement, content: shownContent, countdownContent, kickoffContent }
      this.model.apply({ ...input, settings: IslandSettings.of(current) }, now)
    }
    this.lastAppliedEventId = featured?.id

    this.holdMatch(now)
    // Before present(), which overwrites presentedId; the old scene's end would otherwise go
    // unreported.
    this.reportEnd(now)
    if (this.model.hovering) this.askForHold(now)
    this.present(view, wing)

    this.lastRefresh = now
    // Stored for render() and for pointer moves and the toggle, which use it between passes.
    this.placement = placement
    this.render()
  }

  /**
   * Lists hidden matches together with shown ones, so the toggle can tell whether a hide keeps
   * anything off the bar. With a hidden and b live it gives a and b; once a has finished only b is
   * left, and the hide of a no longer counts.
   */
  private waitingIds(view: IslandView, followed: readonly Event[]): string[] {
    const isHidden = ({ id }: Event) => this.hides.eventIds.has(id)
    if (this.hides.eventIds.size === 0) return []
    const shown = view.candidates(this.deps.streamWindow.openEventId)
    // Fixtures count only when no unhidden match is left for the bar. every() is true for an empty
    // list, so a lone hidden fixture is found as well.
    const fixtures = shown.every(isHidden) && followed.some(isHidden) ? followed : []
    const waiting = [view.countdown(fixtures), view.kickoffDue(fixtures)]
    return [...shown.map(({ id }) => id), ...waiting.flatMap((content) => content?.eventId ?? [])]
  }

  private tellCoordinator(placement: IslandPlacement | undefined): void {
    const { coordinator } = this.deps
    const isAvailable = placement !== undefined
    // Each write makes it decide anew.
    if (coordinator.notchAvailable !== isAvailable) coordinator.notchAvailable = isAvailable
    // Compared by content. Without these checks a pass that the write sets off would write again,
    // and so on without end.
    if (!sameValue(coordinator.notchHiddenEventIds, this.hides.eventIds)) {
      coordinator.notchHiddenEventIds = this.hides.eventIds
    }
  }

  /** Ends the scene that the coordinator has left already, without a report. */
  private leaveAbandonedScene(now: number): void {
    const { scene } = this
    const { active } = this.deps.coordinator
    // The scene stays only while the coordinator has it started under the same entry id; a second
    // scene of the same match has to be presented anew.
    if (!scene || (active?.notchStarted && active.presentation.entry.id === scene.entry.id)) return
    this.model.endScene(now)
    this.presentedId = undefined
  }

  private rotate(
    candidates: readonly Event[],
    sceneEventId: string | undefined,
    holding: boolean,
    now: number,
  ): Event | undefined {
    const ids = candidates.map(({ id }) => id)
    // There was a scene when the pass began and there is none now: the rotation goes on from its
    // match, not from the one shown before it.
    if (sceneEventId !== undefined && !this.scene) {
      this.cycle = IslandCycle.continuing(sceneEventId, this.cycle, ids, now)
    }
    this.cycle = IslandCycle.step(this.cycle, ids, holding, now, this.hoverEventId)
    return candidates.find(({ id }) => id === this.cycle.eventId)
  }

  private featuredSteps(featured: Event | undefined): (Event | undefined)[] {
    const last = this.lastAppliedEventId
    // A match that was just hidden is not passed on as the last one, so no step brings it back on
    // its way out.
    const isHidden = last !== undefined && this.hides.eventIds.has(last)
    const { liveEvents } = this.deps.state
    return IslandControllerLogic.featuredSteps(featured, liveEvents, isHidden ? undefined : last)
  }

  private holdMatch(now: number): void {
    // Read from the model after it was fed, so the hold is for the match now under the pointer.
    // Undefined lets go of it.
    this.hoverEventId = this.model.hovering ? IslandState.content(this.state)?.eventId : undefined
    this.deps.coordinator.holdNotch(this.hoverEventId, now)
  }

  private reportEnd(now: number): void {
    const ended = this.presentedId
    if (ended === undefined || this.scene?.entry.id === ended) return
    // Both fields are set before the report, because it may start a pass: that pass must neither
    // report the same end again nor show the scene once more.
    this.finishedId = ended
    this.presentedId = undefined
    this.deps.coordinator.surfaceFinished(ended, now)
  }

  /** Runs on every pass of a scene, so the bar follows the match's new copies and each moved deadline. */
  private present(view: IslandView, wing: number | undefined): void {
    const { active } = this.deps.coordinator
    if (!active?.notchStarted) return
    const { presentation, deadline } = active
    const { id, eventId } = presentation.entry
    // A scene of another match waits while the pointer holds this one. It isn't marked as
    // finished, so a later pass can still show it.
    const isHeldOff = this.hoverEventId !== undefined && this.hoverEventId !== eventId
    if (id === this.finishedId || isHeldOff) return
    const content = IslandControllerLogic.sharing(view.sceneContent(presentation), wing)
    this.model.present(presentation, content, deadline)
    // The coordinator may move the end of a scene that is already shown, for instance from 4 s to
    // 6 s after a hold.
    this.model.followSceneDeadline(id, deadline)
    this.presentedId = id
  }

  private render(): void {
    const { placement } = this
    const { state } = this.model
    // Needs both: the model may have something to show while a hide or a missing display leaves no
    // place for it.
    if (placement && state.kind !== 'hidden') this.deps.surface.draw({ state, placement })
    else this.deps.surface.hide()
    this.armWake()
  }

  /** The one timer: at the earliest instant at which the bar changes without anything having happened. */
  private armWake(): void {
    const { model, placement, scene, lastRefresh, lastHoldRequest } = this
    const { settings } = this.deps.settings
    const isPeriodic = IslandControllerLogic.needsPeriodicRefresh(placement, settings, model.state)
    // Undefined entries don't compete. The end of a hide counts even without a placement, since a
    // hide is what removes the placement and nothing else would bring the bar back.
    const at = earliest(
      IslandControllerLogic.nextWake(model.deadline, lastRefresh, isPeriodic),
      scene && IslandControllerLogic.hoverHoldRetry(scene, model.hovering, lastHoldRequest),
      model.state.kind === 'hidden'
        ? undefined
        : IslandCycle.nextSwitch(this.cycle, this.candidateCount, this.isHeld),
      this.hides.until,
      placement && settings.islandEnabled ? this.kickoffBoundary : undefined,
    )
    // Runs after each drawing, so the old wake goes first; otherwise each pointer move would add
    // another.
    this.cancelWake()
    // Instants are in milliseconds and the schedule takes seconds: a switch 10,000 ms away is set
    // for 10.
    this.cancelWake =
      at === undefined ? () => {} : this.deps.schedule((at - this.deps.now()) / 1000, () => this.refresh())
  }

  // --- the pointer ---

  hover(inside: boolean): void {
    const now = this.deps.now()
    if (inside) this.askForHold(now)
    this.model.hover(inside, now)
    // Restarts the turn on arrival and on leaving alike: a pointer that leaves at 69 s gives the
    // match until 79 s.
    this.cycle = IslandCycle.held(this.cycle, now)
    this.holdMatch(now)
    this.render()
  }

  /** Opens the match on the bar; a scene ends with it. */
  click(): void {
    // Read once, so the check for a scene below still concerns what was clicked, whatever opening
    // the match has changed.
    const { state } = this
    if (state.kind === 'hidden') return
    const { eventId } = state.content
    if (!isPreview(eventId)) this.deps.open({ kind: 'event', id: eventId })
    if (state.kind === 'scene') this.deps.coordinator.dismissActive(this.deps.now())
  }

  private askForHold(now: number): void {
    const { scene } = this
    // While the scene's action still runs no hold is needed; armWake() sets a wake to ask again if
    // the pointer stays.
    if (!scene || now < IslandControllerLogic.hoverHoldActionEnd(scene)) return
    const until = IslandControllerLogic.hoverHoldRequest(now, this.lastHoldRequest)
    if (until === undefined) return
    // Set before the call, so a pass that the coordinator starts in reply doesn't ask a second
    // time. With requests at 1.6 s and 2.1 s the scene is asked to stay until 3.1 s and then 3.6
    // s.
    this.lastHoldRequest = now
    this.deps.coordinator.extendHold(scene.entry.id, until, now)
  }

  // --- the menu ---

  menu(): IslandMenuItem[] {
    // Fixed when the menu is built: hiding applies to the match the menu was opened on, even if
    // the bar has moved on since.
    const eventId = IslandState.content(this.state)?.eventId
    const { islandScenesOnly } = this.deps.settings.settings
    return IslandMenu.makeMenu({
      openMatch: () => this.click(),
      openStream: this.streamOpener(),
      watchLater: this.watchLater(),
      hideMatch: eventId === undefined || isPreview(eventId) ? undefined : () => this.hideMatch(eventId),
      hideHour: () => this.hide(),
      hideToday: () => this.hideForToday(),
      onlyAnimations: {
        isOn: islandScenesOnly,
        toggle: () => this.setOnlyAnimations(!islandScenesOnly),
      },
      settings: () => this.deps.openSettings(),
      hint: this.deps.menuHint,
    })
  }

  toggleWatchLater(): void {
    this.watchLater()?.toggle()
  }

  setOnlyAnimations(on: boolean): void {
    const { settings } = this.deps
    const next = IslandControllerLogic.onlyAnimations(settings.settings, on)
    // Written only if there is a change to make, as each write sets off a pass.
    if (next) settings.settings = next
  }

  private watchLater(): IslandMenuActions['watchLater'] {
    const { settings } = this.deps
    const id = this.shownEvent?.id
    // A scene's match may be in neither list, and then there is nothing to shield.
    if (id === undefined) return undefined
    const isOn = ShieldControls.isOn({ kind: 'event', id }, settings.settings)
    const toggle = () => {
      // Sets the opposite of what the menu showed. The write runs a pass through the settings
      // listener, so the score changes without a refresh here.
      settings.setShield(!isOn, id)
      if (!isOn) this.recordFeature(FeatureUse.shieldOn)
    }
    return { isOn, toggle }
  }

  private streamOpener(): (() => void) | undefined {
    const event = this.shownEvent
    if (!event || !IslandMenu.offersStream(event, this.deps.now())) return undefined
    return () => {
      // The menu may have stood open for a while.
      const copy = this.knownEvent(event.id)
      const target = copy && StreamTarget.make(copy, this.deps.now())
      // Checked again when chosen: a match that was live when the menu opened may have finished by
      // now.
      if (target?.eligible) this.deps.streamWindow.open(event.id, target)
    }
  }

  // --- the hides ---

  hide(seconds: number = IslandControllerLogic.hideHourSeconds): void {
    const now = this.deps.now()
    // Replaces an earlier end, also a later one: at 16:00 this turns a hide until 4 the next
    // morning into one until 17:00.
    this.hideBy({ until: adding(now, seconds) }, now)
  }

  hideForToday(): void {
    const { now: clock, systemTimeZone = intlSystemTimeZone } = this.deps
    const now = clock()
    // The day ends at 4 in the morning of the given zone, so at 16:00 on the 17th the hide lasts
    // until 04:00 on the 18th.
    this.hideBy({ until: IslandControllerLogic.endOfToday(now, systemTimeZone()) }, now)
  }

  hideMatch(eventId: string): void {
    // Makes a new set because the coordinator was handed the old one; adding to that in place
    // could leave tellCoordinator() seeing no difference.
    if (!isPreview(eventId)) this.hideBy({ eventIds: new Set([...this.hides.eventIds, eventId]) })
  }

  hideUntilShown(): void {
    this.hideBy({ untilShown: true })
  }

  private hideBy(change: Partial<Hides>, now: number = this.deps.now()): void {
    this.hides = { ...this.hides, ...change }
    this.refresh(now)
  }

  /** A hide made during one match must not swallow the next: it ends once there is nothing to hide. */
  private endHides(hasMatch: boolean, isBarOn: boolean, now: number): void {
    const { until, untilShown } = this.hides
    // A scene counts as something to hide, so a hide made during one survives even with no live
    // match. Hides of single matches aren't ended here.
    const drawsSomething = hasMatch || IslandState.isPresenting(this.state)
    this.hides = {
      ...this.hides,
      until: IslandControllerLogic.activeHide(until, isBarOn, now),
      untilShown: untilShown && isBarOn && drawsSomething,
    }
  }

  quickToggleAction(now: number = this.deps.now()): QuickToggle {
    const { islandEnabled } = this.deps.settings.settings
    const { until, untilShown, eventIds } = this.hides
    // The timed hide is checked against now, since its end may have passed after the last pass.
    const isHidden =
      untilShown ||
      IslandControllerLogic.activeHide(until, islandEnabled, now) !== undefined ||
      IslandControllerLogic.hiddenMatchWaits(eventIds, this.waitingEventIds)
    const isShowing = this.placement !== undefined && this.state.kind !== 'hidden'
    return IslandControllerLogic.quickToggle(islandEnabled, isHidden, isShowing)
  }

  /** Does what the quick toggle would do now, and says what that was. */
  quickToggle(): QuickToggle {
    const now = this.deps.now()
    const action = this.quickToggleAction(now)
    if (action === 'nothing') return action
    // Before the settings write below, whose listener runs a pass at once: that pass must already
    // find the hides cleared, or it would draw nothing.
    this.hides = action === 'hide' ? { ...this.hides, untilShown: true } : noHides
    if (action === 'turnOn') {
      const { settings } = this.deps
      settings.settings = { ...settings.settings, islandEnabled: true }
    }
    // Hiding and showing write no setting, so no listener would run the pass for them.
    this.refresh(now)
    return action
  }

  // --- what the model shows ---

  private get scene(): IslandScene | undefined {
    // Derived from the model on each read, so it can't disagree with what is shown, even halfway
    // through a pass.
    const { state } = this.model
    return state.kind === 'scene' ? state.presentation : undefined
  }

  /** The rotation stands still under the pointer and during a scene. */
  private get isHeld(): boolean {
    return this.model.hovering || this.scene !== undefined
  }

  private get shownEvent(): Event | undefined {
    const id = IslandState.content(this.state)?.eventId
    return id === undefined ? undefined : this.knownEvent(id)
  }

  private knownEvent(id: string): Event | undefined {
    const { liveEvents, knownEvents } = this.deps.state
    // The live copy goes before the known one, so a score that is newer in the feed wins.
    return IslandControllerLogic.knownMatch(id, liveEvents, knownEvents)
  }
}

/** A preview's sample match doesn't exist: it is neither opened nor hidden. */
function isPreview(eventId: string): boolean {
  return eventId.startsWith('preview:')
}
