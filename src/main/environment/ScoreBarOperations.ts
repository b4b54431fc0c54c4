/*
 * Carries the core's drawings to the score bar's window by way of a gate. draw() and hide() record
 * what the core wants and pass it to `presence`, which calls the surface's show and hide when it
 * decides to, while `watch` prompts it to look again for full-screen windows. Windows read the
 * drawing and the gate's state together through `view`, and `changed` tells them when to. A
 * person's choice is stored first and the gate told after, because the gate's questions read the
 * stored value back.
 */
import type { PresentationCoordinator } from '../../core/animations/PresentationCoordinator'
import type { Schedule } from '../../core/desktop/timers'
import type { FollowStore } from '../../core/follows/FollowStore'
import type { IslandController } from '../../core/island/IslandController'
import { IslandControllerLogic } from '../../core/island/IslandControllerLogic'
import type { IslandDrawing, IslandSurface } from '../../core/island/islandSeams'
import { AppSettings } from '../../core/settings/AppSettings'
import type { SettingsStore } from '../../core/settings/SettingsStore'
import { ShieldPolicy } from '../../core/shield/ShieldPolicy'
import type { AppState } from '../../core/snapshot/AppState'
import type { ScoreBarView } from '../../shared/ScoreBarView'
import { type BarTogglePlan, barToggle } from '../bar/barToggle'
import { holdSeconds } from '../bar/presence/BarHolds'
import { type BarDrawInput, BarPresence, gateMode } from '../bar/presence/BarPresence'
import { barFloorAllowed, isBarSilenced } from '../bar/presence/barFloorAllowed'
import { FullScreenWatch } from '../bar/presence/FullScreenWatch'
import { scoreBarShortcut } from '../bar/scoreBarShortcut'
import type { BarShows } from '../windows/WindowStateStore'
import type { EnvironmentSeams } from './EnvironmentSeams'
import type { ScoreBarPresenter } from './ScoreBarPresenter'

interface Deps {
  /**
   * Only `scoreBar` is sure to be there. Without quick access the bar starts in 'moments' at scale
   * 1, makes no offer and counts as hiding over full-screen windows.
   */
  readonly seams: Pick<EnvironmentSeams, 'scoreBar' | 'scoreBarQuickAccess' | 'fullScreenProbe'>
  readonly settings: SettingsStore
  readonly follows: FollowStore
  readonly state: AppState
  readonly now: () => number
  readonly schedule: Schedule
  /** Built later than the bar, which they draw on. */
  readonly island: () => IslandController
  readonly coordinator: () => PresentationCoordinator
  readonly presenter: () => ScoreBarPresenter
  /** Something that windows read has changed. */
  readonly changed: () => void
}

/**
 * Stands between the core, which decides what the score bar shows, and the gate, which decides when its window is
 * there. The core draws on whatever the gate decides, so that scenes go on.
 */
export class ScoreBarOperations implements IslandSurface {
  readonly presence: BarPresence
  readonly watch: FullScreenWatch
  /**
   * The choice as stored, before `islandScenesOnly` is taken into account. The mode that the gate
   * works with is `presence.mode`.
   */
  private storedMode: BarShows
  /** What the core last drew. */
  private drawn: Pick<ScoreBarView, 'visible' | 'kind' | 'content'> = { visible: false }

  constructor(private readonly deps: Deps) {
    const { seams, settings, now, schedule, changed } = deps
    const { scoreBar, scoreBarQuickAccess } = seams
    this.storedMode = scoreBarQuickAccess?.shows() ?? 'moments'
    this.presence = new BarPresence({
      mode: gateMode(this.storedMode, settings.settings.islandScenesOnly),
      now,
      schedule,
      // A function, so that the gate gets the present state of the screen and of the setting at
      // each question.
      fullScreen: () => this.isFullScreenOnBar,
      offerAllowed: () => scoreBarQuickAccess?.offersOn ?? false,
      spellGrace: scoreBarQuickAccess?.spellGraceSeconds,
      effects: {
        show: () => scoreBar.show(),
        hide: () => scoreBar.hide(),
        pointerLeft: () => deps.island().hover(false),
        changed,
      },
    })
    this.watch = new FullScreenWatch({
      schedule,
      enabled: () => this.hidesOverFullScreen,
      tick: () => this.presence.fullScreenChanged(),
      // Stays true after the core has hidden the bar for as long as the gate remembers a spell or
      // waits for one.
      wanted: () => this.drawn.visible || this.presence.spellRemembered || this.presence.spellWaiting,
    })
  }

  stop(): void {
    // The watch goes first, since its tick calls into the gate.
    this.watch.stop()
    this.presence.stop()
  }

  /** What windows read. */
  get view(): ScoreBarView {
    const { presence, deps, hidesOverFullScreen } = this
    const access = deps.seams.scoreBarQuickAccess
    // The shortcut is reported as working only while this setting is on and quick access confirms
    // it.
    const { islandShortcut } = deps.settings.settings
    return {
      ...this.drawn,
      offer: presence.offering,
      mode: presence.mode,
      onScreen: presence.onScreen,
      kept: presence.kept,
      heldBack: presence.heldBack,
      hidesOverFullScreen,
      scale: access?.scale() ?? 1,
      chosenScale: access?.chosenScale() ?? 1,
      shortcut: {
        label: scoreBarShortcut.label,
        on: islandShortcut,
        working: islandShortcut && (access?.shortcutWorking() ?? false),
      },
    }
  }

  // --- the core ---

  draw(drawing: IslandDrawing): void {
    const { kind, content } = drawing.state
    // A window that the gate makes now asks for the content at once.
    this.drawn = { visible: true, kind, content }
    this.presence.draw(this.barDrawInput(drawing))
    this.watch.start()
    this.deps.changed()
  }

  hide(): void {
    // Hiding what isn't drawn changes nothing, so neither the gate nor the windows hear of it.
    if (!this.drawn.visible) return
    this.presence.coreHide()
    this.drawn = { visible: false }
    this.forgetSpellIfBarOff()
    // With nothing drawn any more, `wanted` now rests on the gate's spell alone, which the line
    // before may have cleared.
    this.watch.settle()
    this.deps.changed()
  }

  /**
   * Gathers what the gate must know of the drawn event. When the event matches nothing known,
   * there is no phase, the floor is not allowed and no result counts as hidden.
   */
  private barDrawInput({ state: { kind, ...shown } }: IslandDrawing): BarDrawInput {
    const { state, follows, settings, now } = this.deps
    const { eventId } = shown.content
    const match = IslandControllerLogic.knownMatch(eventId, state.liveEvents, state.knownEvents)
    // With a and b live and the bar on a known match c, the gate is given a, b and c. With the bar
    // on b, it is given just a and b.
    const liveIds = state.liveEvents.map(({ id }) => id)
    const { effective } = settings
    return {
      kind,
      eventId,
      phase: match?.status.phase,
      floorAllowed:
        match !== undefined &&
        !isBarSilenced(match, effective, now()) &&
        barFloorAllowed(match, follows.state, AppSettings.alertLevelBook(effective)),
      hidesResult: match !== undefined && ShieldPolicy.hides(match, effective, follows.state),
      // A followed match may be known from a list alone.
      liveEventIds: !match || liveIds.includes(match.id) ? liveIds : [...liveIds, match.id],
      sceneId: 'presentation' in shown ? shown.presentation.entry.id : undefined,
    }
  }

  // --- when the bar shows ---

  setMode(mode: BarShows): void {
    // Without quick access nothing is stored, and the choice lasts only as long as this object.
    this.deps.seams.scoreBarQuickAccess?.setShows(mode)
    this.storedMode = mode
    this.applyGateMode()
  }

  /**
   * The gate's mode comes from two sources, the stored choice and `islandScenesOnly`, so this must
   * run when either changes: setMode() calls it for the first, the listener on the settings for
   * the second.
   */
  applyGateMode(): void {
    this.presence.setMode(gateMode(this.storedMode, this.deps.settings.settings.islandScenesOnly))
  }

  toggleKeep(): void {
    if (this.presence.kept) this.presence.letGo()
    else this.presence.keep()
  }

  private peek(): void {
    this.presence.peek(holdSeconds.peek)
  }

  /**
   * Worked out afresh at each read from the core's own quick action and the gate's present state.
   * quickToggle() carries it out.
   */
  get togglePlan(): BarTogglePlan {
    const { mode, onScreen, fullScreenOver, offering } = this.presence
    return barToggle(this.deps.island().quickToggleAction(), mode, onScreen, fullScreenOver, offering)
  }

  quickToggle(): void {
    const { presence } = this
    // Both halves are read before either is acted on: the core's toggle may draw or hide, and a
    // plan read after that could come out differently.
    const { core, gate } = this.togglePlan
    if (core !== 'none') this.deps.island().quickToggle()
    if (gate === 'keep') {
      presence.keep()
      // The gate can hold back even a bar that is kept. The press is then followed by a peek of
      // `holdSeconds.peek`.
      if (presence.heldBack) this.peek()
    } else if (gate === 'letGo') {
      presence.letGo()
    } else if (gate === 'peek') {
      this.peek()
    }
  }

  // --- full-screen applications ---

  get hidesOverFullScreen(): boolean {
    return this.deps.seams.scoreBarQuickAccess?.hidesOverFullScreen() ?? true
  }

  setHidesOverFullScreen(hides: boolean): void {
    // Stored before the gate and the watch are told, as both read the choice back through
    // `hidesOverFullScreen`.
    this.deps.seams.scoreBarQuickAccess?.setHidesOverFullScreen(hides)
    if (!hides) this.presence.fullScreenSwitchedOff()
    this.watch.refresh()
    this.presence.fullScreenChanged()
    this.deps.changed()
  }

  /** Shows the bar until the application leaves full screen. */
  showThisTime(): void {
    // The bar itself answers the press.
    if (this.presence.mode === 'moments') this.peek()
    this.presence.showThisTime()
  }

  /** The next draw after the bar was switched off and on meets a full-screen application anew. */
  forgetSpellIfBarOff(): void {
    // Both hide() and a change of the settings lead here. While the bar is switched on the spell
    // is kept, so a mere pause between two drawings doesn't lose it.
    if (this.deps.settings.effective.islandEnabled) return
    this.presence.forgetSpell()
    this.watch.settle()
  }

  private get isFullScreenOnBar(): boolean {
    const { fullScreenProbe, scoreBarQuickAccess } = this.deps.seams
    // The system isn't asked at all when there is no probe or the person lets the bar stay over
    // full-screen windows.
    if (!fullScreenProbe || !this.hidesOverFullScreen) return false
    try {
      const window = fullScreenProbe.fullScreenWindow()
      // When quick access can't tell which display the window is on, it counts as lying on the
      // bar's.
      return window !== undefined && (scoreBarQuickAccess?.fullScreenOnBar?.(window) ?? true)
    } catch {
      // A probe that fails counts as no full-screen window, so an error gives no reason to hide
      // the bar.
      return false
    }
  }

  // --- scenes ---

  endScene(): void {
    // With no scene playing on the bar, the coordinator's active moment is left alone.
    if (this.deps.presenter().isPlaying) this.deps.coordinator().dismissActive(this.deps.now())
  }

  /** The scene's length counts from its first frame. */
  sceneStarted(presentationId: string): void {
    this.deps.coordinator().notchFirstFrame(presentationId, this.deps.now())
  }
}
