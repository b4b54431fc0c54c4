import type { BarAnnouncement, WirePresentation } from '../../../shared/BarScene'
import { barScaleRange, type Size } from '../../../shared/barSizes'
import { BarFrame } from './BarFrame'
import { BarGestures } from './BarGestures'
import { BarPage } from './BarPage'
import { BarRaising } from './BarRaising'
import type { BarWindowEffects } from './BarWindowEffects'
import { SceneCycle } from './SceneCycle'
import { ScenePlacement } from './ScenePlacement'

/** New scene windows made after losses before there are no more scenes. */
const renewalLimit = 3

/** Where a stored change takes the bar, the strongest last: it stays, goes home, or to its display's resting place. */
const changes = ['here', 'home', 'resting'] as const
type Change = (typeof changes)[number]

interface Windows {
  barShown: boolean
  sceneShown: boolean
  /** The scene page listens. */
  pageReady: boolean
}

/**
 * The order in which the score bar's two windows move, and scenes play on them. A scene plays only while its window
 * lies on the bar to the pixel; that window moves only while its page draws nothing, and the bar only while no scene
 * is drawn over it. What comes at another time waits, or ends the scene first.
 */
export class BarWindowSequence {
  private windows: Windows | undefined
  /** Plays as soon as the windows can take it. */
  private pending: WirePresentation | undefined
  /** The waiting scene that a reload of its page interrupted. */
  private interruptedId: string | undefined
  /** A hide waits for the scene to close. */
  private hiding = false

  /** The bar or the displays changed during a scene or a gesture. */
  private mustMove = false
  /** What was changed in the settings during a scene or a gesture. */
  private waitingChange: Change | undefined

  private renewals = 0
  private isWithoutScenes = false

  private readonly frame: BarFrame
  private readonly placement: ScenePlacement
  private readonly scene: SceneCycle
  private readonly gestures: BarGestures
  private readonly barPage: BarPage
  private readonly raising: BarRaising

  constructor(private readonly effects: BarWindowEffects) {
    this.frame = new BarFrame(effects)
    this.placement = new ScenePlacement(effects)
    this.barPage = new BarPage(effects, this.frame)
    this.raising = new BarRaising(effects)
    this.scene = new SceneCycle({ effects, onLost: (reason) => this.sceneLost(reason) })
    this.gestures = new BarGestures({
      effects,
      frame: this.frame,
      isSceneDrawn: () => this.scene.isDrawn,
      clearScene: () => this.scene.clear(),
      onSettled: () => this.settled(),
    })
  }

  get scale(): number {
    return this.frame.scale
  }

  get sizes(): { rest: Size; scene: Size } {
    return this.frame.sizes
  }

  get rest(): Size {
    return this.sizes.rest
  }

  get dragging(): boolean {
    return this.gestures.isOf('drag')
  }

  get resizing(): boolean {
    return this.gestures.isOf('resize')
  }

  get isHeld(): boolean {
    return this.gestures.isHeld
  }

  // --- scenes ---

  /**
   * Plays a scene, or lets it wait for the windows. It calls off a hide that waits for the scene before it, so the
   * score bar window plays the core's scenes by `playOnceShown`.
   */
  play(presentation: WirePresentation): void {
    this.hiding = false
    if (this.isWithoutScenes) return
    const bar = this.frame.resting
    if (!bar || !this.canPlay) {
      this.pending = presentation
      return
    }
    this.pending = undefined
    this.interruptedId = undefined
    if (this.scene.isDrawn) {
      this.scene.replace(presentation)
      return
    }
    if (this.mustMove || !this.placement.on(bar)) this.place()
    const placed = this.placement.on(bar)
    if (!placed) return
    this.effects.covered(true)
    const { corner, inset, size } = placed
    this.scene.begin({ presentation, corner, inset, size, rest: this.rest })
  }

  /**
   * As `play`, except that during a hide the scene waits for a show. The hide is the last word on whether the bar may
   * be on screen: called off by a scene alone, it would leave the bar over a full-screen application for good.
   */
  playOnceShown(presentation: WirePresentation): void {
    if (this.hiding) this.pending = presentation
    else this.play(presentation)
  }

  refresh(presentation: WirePresentation): void {
    if (!this.pending) this.scene.refresh(presentation)
    else if (this.pending.entry.id === presentation.entry.id) this.pending = presentation
  }

  end(): void {
    this.pending = undefined
    this.scene.end()
  }

  /** The scene page draws nothing after the scene of this cycle. */
  closed(cycle: number): void {
    if (!this.scene.closed(cycle)) return
    // A page that answers shows that its window is healthy.
    this.renewals = 0
    this.cleared()
  }

  /** Answers the id if it is the drawn scene's, whose time then begins. */
  started(cycle: number, presentationId: string): string | undefined {
    return this.scene.isOf(cycle, presentationId) ? presentationId : undefined
  }

  private get canPlay(): boolean {
    const { windows } = this
    const isReady = windows?.barShown && windows.sceneShown && windows.pageReady
    return Boolean(isReady) && !this.gestures.isOn && !this.scene.isClearing
  }

  private playPending(): void {
    if (this.pending) this.play(this.pending)
  }

  /** Nothing is drawn over the bar any more: what waited for that goes on. */
  private cleared(): void {
    this.effects.covered(false)
    if (this.hiding) {
      this.hiding = false
      this.gestures.drop()
      this.applyWaitingChange()
      this.effects.hide()
      return
    }
    this.gestures.sceneCleared()
    // The end of a gesture brings everything else in line.
    if (this.gestures.isOn) return
    if (this.mustMove) this.moveToRest()
    this.applyWaitingChange()
    this.playPending()
  }

  // --- showing and hiding ---

  /** Answers whether the windows may go now; otherwise they go by themselves once the scene has closed. */
  hide(): boolean {
    if (!this.windows) return true
    this.end()
    this.hiding = this.scene.isDrawn
    return !this.hiding
  }

  /** The bar is to stay, whatever hide waits. */
  keep(): void {
    this.hiding = false
    this.playPending()
  }

  // --- the windows ---

  windowsCreated(scale: number = barScaleRange.standard): void {
    this.windows = { barShown: false, sceneShown: false, pageReady: false }
    this.frame.drawAt(scale)
    this.waitingChange = undefined
    this.placement.forget()
    this.barPage.notListening()
    this.raising.stop()
    this.renewals = 0
    this.isWithoutScenes = false
  }

  /** The bar is about to show for the first time, at a place worked out again. */
  useScale(scale: number): void {
    if (!this.scene.isDrawn) this.frame.drawAt(scale)
  }

  barShown(): void {
    if (!this.windows) return
    this.windows.barShown = true
    if (this.scene.isDrawn) this.mustMove = true
    else this.place()
    this.playPending()
  }

  sceneShown(): void {
    if (!this.windows) return
    this.windows.sceneShown = true
    this.playPending()
  }

  windowsGone(): void {
    this.windows = undefined
    this.placement.forget()
    this.barPage.notListening()
    this.gestures.drop()
    this.raising.stop()
    this.hiding = false
    this.mustMove = false
    this.waitingChange = undefined
    const interrupted = this.scene.forget()
    this.pending ??= interrupted
  }

  /** The program quits. */
  destroy(): void {
    this.windowsGone()
    this.pending = undefined
    this.barPage.dropAnnouncement()
  }

  // --- the scene page ---

  pageReady(): void {
    if (!this.windows) return
    this.windows.pageReady = true
    this.playPending()
  }

  pageLoading(): void {
    if (!this.windows) return
    this.windows.pageReady = false
    if (!this.scene.isDrawn) return
    const interrupted = this.scene.forget()
    if (interrupted && !this.pending) {
      this.pending = interrupted
      this.interruptedId = interrupted.entry.id
    }
    this.cleared()
  }

  /** The scene window closed unasked, or its page died or went silent. The scene it showed isn't played again. */
  sceneLost(reason: string): void {
    if (!this.windows || this.isWithoutScenes) return
    this.scene.forget()
    if (this.pending?.entry.id === this.interruptedId) this.pending = undefined
    this.interruptedId = undefined
    this.windows.sceneShown = false
    this.windows.pageReady = false
    this.placement.forget()
    this.effects.dropSceneWindow()
    if (!this.hiding) this.renewSceneWindow(reason)
    this.cleared()
  }

  private renewSceneWindow(reason: string): void {
    const lost = `The score bar's scene window was lost (${reason})`
    if (this.renewals === renewalLimit) {
      this.isWithoutScenes = true
      this.effects.log(`${lost} after ${this.renewals} new ones: no more scenes for this bar.`)
      return
    }
    this.renewals += 1
    this.effects.log(`${lost}: making a new one.`)
    this.effects.makeSceneWindow()
    if (!this.mustMove) this.place()
  }

  // --- the bar's page ---

  barPageReady(): void {
    if (!this.windows) return
    const scenes = [this.scene.presentation, this.pending]
    this.barPage.ready(
      this.scene.isDrawn,
      scenes.map((presentation) => presentation?.entry.id),
    )
  }

  barPageLoading(): void {
    this.barPage.notListening()
    this.gestures.endAny()
  }

  announce(announcement: BarAnnouncement): void {
    this.barPage.announce(announcement)
  }

  // --- gestures ---

  dragStart(): void {
    if (this.windows) this.gestures.startDrag()
  }

  dragMove(): void {
    this.gestures.move('drag')
  }

  dragEnd(): void {
    this.gestures.end('drag')
  }

  resizeStart(): void {
    if (this.windows) this.gestures.startResize()
  }

  resizeMove(): void {
    this.gestures.move('resize')
  }

  resizeEnd(): void {
    this.gestures.end('resize')
  }

  /** One step of the wheel, "in" or "out". During a scene or a gesture it is lost. */
  zoom(direction: string): void {
    if (this.windows && !this.isBusy && this.frame.zoom(direction)) this.settled()
  }

  private get isBusy(): boolean {
    return this.scene.isDrawn || this.gestures.isOn
  }

  private settled(): void {
    if (this.mustMove) this.frame.goToRest()
    this.fitToSettings()
    this.placeAgain()
    this.playPending()
  }

  // --- the settings ---

  /** The person chose a scale, or reset the bar, which also takes it home. */
  scaleChanged(home: boolean): void {
    this.change(home ? 'home' : 'here')
  }

  /** The person chose the display that the bar stands on. */
  displayChosen(): void {
    this.change('resting')
  }

  private change(change: Change): void {
    if (!this.windows) return
    const { waitingChange: waiting } = this
    if (!waiting || changes.indexOf(change) > changes.indexOf(waiting)) this.waitingChange = change
    if (!this.isBusy) this.applyWaitingChange()
  }

  private applyWaitingChange(): void {
    if (this.waitingChange && this.fitToSettings()) this.placeAgain()
  }

  private fitToSettings(): boolean {
    const change = this.waitingChange
    this.waitingChange = undefined
    if (change === 'resting') return this.frame.goToRest()
    return change === 'home' ? this.frame.goHome() : this.frame.refit()
  }

  // --- displays and the taskbar ---

  /** A display came, went or changed. The bar moves at once, or after the scene or the gesture. */
  displaysChanged(): void {
    if (!this.windows) return
    if (this.isBusy) {
      this.mustMove = true
      this.scene.clear()
    } else {
      this.moveToRest()
    }
  }

  /** The bar may or may no longer lie on the taskbar, which changes the area it keeps to. */
  keepOnTopChanged(): void {
    this.displaysChanged()
    this.reviewRaising()
  }

  private moveToRest(): void {
    this.frame.goToRest()
    this.placeAgain()
  }

  private placeAgain(): void {
    this.place()
    this.barPage.showGrip()
  }

  private place(): void {
    this.reviewRaising()
    const bar = this.frame.resting
    if (!bar || this.isWithoutScenes || this.scene.isDrawn) return
    this.placement.place(bar, this.sizes.scene)
    this.mustMove = false
  }

  private reviewRaising(): void {
    this.raising.review(this.windows?.barShown === true)
  }
}
