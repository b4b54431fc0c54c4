import { BrowserWindow, screen } from 'electron'
import type { IslandDisplayChoice } from '../../core/settings/IslandDisplayChoice'
import type { BarAnnouncement, WirePresentation } from '../../shared/BarScene'
import { barScaleRange, type Corner } from '../../shared/barSizes'
import { Channel } from '../../shared/channels'
import { sendToPage } from '../windows/pages'
import { Renewal } from '../windows/Renewal'
import type { Rectangle } from '../windows/rectangles'
import type { WindowStateStore } from '../windows/WindowStateStore'
import type { BarPageWindow } from './BarPageWindow'
import { BarPlaces, isInside } from './BarPlaces'
import { type HomeSide, sceneBarBounds } from './barPlacement'
import { openBarWindow, openSceneWindow } from './barWindows'
import type { ScoreBarSurface } from './ScoreBarSurface'
import type { BarWindowEffects } from './sequence/BarWindowEffects'
import { BarWindowSequence } from './sequence/BarWindowSequence'

/** How many new bars show their grip by themselves, so that the person learns of it. */
const introLimit = 3

interface Options {
  state: WindowStateStore
  /** Whether this run tells newcomers about the bar. */
  tips: boolean
  /** A new bar has come on screen. */
  onAppeared?: () => void
  /** The bar is on screen, and has come there or to another place. */
  onPlaced?: () => void
  /** The bar's page can't say any more that the pointer leaves it. */
  onPageLost?: () => void
  /** The scale that the bar is drawn at has changed, or the one that the person chose. */
  onScaleChanged?: () => void
  log?: (line: string) => void
  platform?: string
  homeSide?: HomeSide
  keepOnTop?: boolean
}

/**
 * The score bar on the desktop: its own window and the scene window over it, which exist only while the bar is on
 * screen. When they may move and when a scene may play is for the sequence to say.
 */
export class ScoreBarWindow implements ScoreBarSurface {
  private bar: BarPageWindow | undefined
  private scene: BarPageWindow | undefined
  /** Or could be at once, where it is hidden at rest. */
  private isSceneShown = false
  /** Counts the scene windows of this run. */
  private generation = 0
  private keepOnTop: boolean
  /** The gate, which says when the bar shows, isn't told of a window that went by itself. */
  private isWanted = false
  private readonly renewal = new Renewal(() => {
    if (this.isWanted && !this.window) this.open()
  })
  private isIntroPending = false
  private reportedScales = ''

  private readonly platform: string
  private readonly places: BarPlaces
  private readonly sequence: BarWindowSequence

  constructor(private readonly options: Options) {
    const { state, platform = 'win32', homeSide = 'right', keepOnTop = true } = options
    this.platform = platform
    this.keepOnTop = keepOnTop
    this.places = new BarPlaces({ state, platform, homeSide, mayCoverTaskbar: () => this.mayCoverTaskbar })
    this.sequence = new BarWindowSequence(this.effects())
  }

  get window(): BrowserWindow | undefined {
    const window = this.bar?.window
    return window?.isDestroyed() ? undefined : window
  }

  get isVisible(): boolean {
    return this.window?.isVisible() === true
  }

  /** The scale that the bar is drawn at, or would be. */
  get scale(): number {
    return this.window ? this.sequence.scale : this.places.resting().scale
  }

  get chosenScale(): number {
    return this.options.state.barScale
  }

  /** The display that the bar is on, or would be. */
  get displayId(): string {
    return this.places.displayId(this.window?.getBounds())
  }

  /** What the bar takes with its scenes, and then alone; nothing while there is none. */
  get takes(): Rectangle[] {
    const { resting } = this
    return resting ? [this.scenePlace(resting), resting] : []
  }

  /** For tests: how the scene window lies over the bar, where there is one. */
  sceneFacts() {
    return this.scene && { ...this.scene.facts, generation: this.generation }
  }

  // --- what the core shows ---

  /** A bar that is on screen already is left alone: a scene may be drawn over it. */
  show(): boolean {
    this.isWanted = true
    this.sequence.keep()
    const { bar, isVisible } = this
    if (!this.window) this.open()
    else if (bar?.isPainted && !isVisible) this.reveal(bar)
    return this.isVisible
  }

  hide(): void {
    this.isWanted = false
    if (this.sequence.hide()) this.hideNow()
  }

  playScene(presentation: WirePresentation): void {
    this.sequence.playOnceShown(presentation)
  }

  refreshScene(presentation: WirePresentation): void {
    this.sequence.refresh(presentation)
  }

  endScene(): void {
    this.sequence.end()
  }

  announce(announcement: BarAnnouncement): void {
    this.sequence.announce(announcement)
    // Screen readers pass over a window that isn't in front, and the bar never is.
    const front = BrowserWindow.getFocusedWindow()
    if (front && front !== this.window) sendToPage(front, Channel.barAnnounce, announcement)
  }

  // --- what the pages report ---

  barPageReady(): void {
    if (this.window) this.sequence.barPageReady()
  }

  /** The page of a window that was replaced says nothing about the one that is there. */
  sceneReady(generation: number): void {
    if (this.scene && generation === this.generation) this.sequence.pageReady()
  }

  sceneStarted(cycle: number, presentationId: string): string | undefined {
    return this.sequence.started(cycle, presentationId)
  }

  sceneClosed(cycle: number): void {
    this.sequence.closed(cycle)
  }

  dragStart(): void {
    this.sequence.dragStart()
  }

  dragMove(): void {
    this.sequence.dragMove()
  }

  dragEnd(): void {
    this.sequence.dragEnd()
  }

  resizeStart(): void {
    this.sequence.resizeStart()
  }

  resizeMove(): void {
    this.sequence.resizeMove()
  }

  resizeEnd(): void {
    this.sequence.resizeEnd()
  }

  // --- what the person sets ---

  setScale(scale: number): void {
    if (!this.window) this.places.rescale(scale)
    this.options.state.setBarScale(scale)
    this.sequence.scaleChanged(false)
    this.reportScale()
  }

  /** The standard size, at the bar's first place on its display. */
  reset(): void {
    const { state } = this.options
    state.forgetBarPosition(this.displayId)
    state.setBarScale(barScaleRange.standard)
    this.sequence.scaleChanged(true)
    this.reportScale()
  }

  /** The person has chosen the bar's display. A later drag to another one holds. */
  showOn(choice: IslandDisplayChoice): void {
    const id = choice.kind === 'display' ? choice.id : String(screen.getPrimaryDisplay().id)
    this.options.state.setBarDisplay(id)
    this.sequence.displayChosen()
    this.reportScale()
  }

  setKeepOnTop(on: boolean): void {
    if (on === this.keepOnTop) return
    this.keepOnTop = on
    if (this.window) this.bar?.setOnTop(on)
    if (this.isSceneShown) this.scene?.setOnTop(on)
    this.sequence.keepOnTopChanged()
  }

  /** The program quits. */
  destroy(): void {
    const { bar, scene } = this
    this.renewal.cancel()
    this.forget()
    this.sequence.destroy()
    scene?.destroy()
    bar?.destroy()
  }

  // --- the windows ---

  private open(): void {
    const { scale, bounds } = this.places.resting()
    const bar = openBarWindow({
      platform: this.platform,
      bounds,
      onLoading: () => this.sequence.barPageLoading(),
      onPainted: () => this.reveal(bar),
      onZoom: (direction) => this.sequence.zoom(direction),
      onPageLost: () => this.options.onPageLost?.(),
      onClosed: () => {
        this.hideNow()
        this.renewal.ask()
      },
    })
    this.bar = bar
    this.sequence.windowsCreated(scale)
    this.prepareIntro()
    this.openScene()
    screen.on('display-added', this.displaysChanged)
    screen.on('display-removed', this.displaysChanged)
    screen.on('display-metrics-changed', this.displaysChanged)
  }

  /** The system may report the bar a little larger than it is. */
  private get resting(): Rectangle | undefined {
    const { window, bar, sequence } = this
    return window && bar && { ...bar.bounds, ...sequence.rest }
  }

  private scenePlace(bar: Rectangle): Rectangle {
    return sceneBarBounds(bar, this.places.limitOf(bar), this.sequence.sizes.scene).bounds
  }

  private openScene(): void {
    const { window, resting, sequence } = this
    if (!window || !resting) return
    this.generation += 1
    this.isSceneShown = false
    this.scene = openSceneWindow({
      platform: this.platform,
      bar: window,
      bounds: this.scenePlace(resting),
      generation: this.generation,
      onLoading: () => sequence.pageLoading(),
      onPainted: () => this.revealScene(),
      onLost: (reason) => sequence.sceneLost(reason),
    })
  }

  private reveal(bar: BarPageWindow): void {
    // A display may have changed while the page loaded.
    const { scale, bounds } = this.places.resting()
    this.sequence.useScale(scale)
    bar.setBounds(bounds)
    this.reportScale()
    bar.show(this.keepOnTop)
    this.sequence.barShown()
    this.revealScene()
    this.options.onAppeared?.()
  }

  /** After the bar, so that it lies over it. */
  private revealScene(): void {
    const { scene } = this
    if (!scene?.isPainted || !this.isVisible || this.isSceneShown) return
    this.isSceneShown = true
    if (!this.isSceneHiddenAtRest) scene.show(this.keepOnTop)
    this.sequence.sceneShown()
  }

  private cover(isCovered: boolean): void {
    const { bar, scene, sequence } = this
    bar?.send(Channel.barCovered, isCovered)
    if (isCovered && this.isSceneHiddenAtRest && !scene?.window.isVisible()) scene?.show(this.keepOnTop)
    // On Wayland a drag that began over a scene would end with its window, which therefore goes when it is placed again.
    if (!isCovered && !sequence.isHeld) this.hideSceneAtRest()
  }

  private hideSceneAtRest(): void {
    const { scene } = this
    if (this.isSceneHiddenAtRest && scene?.window.isVisible()) scene.window.hide()
  }

  /**
   * On Linux an empty window is in the way, too: under it Wayland's windows get no clicks, and where nothing makes
   * windows see-through it is a black box.
   */
  private get isSceneHiddenAtRest(): boolean {
    return this.platform === 'linux'
  }

  private hideNow(): void {
    const { bar, scene } = this
    this.forget()
    this.sequence.windowsGone()
    scene?.discard()
    bar?.discard()
  }

  private dropScene(): void {
    const { scene } = this
    this.scene = undefined
    this.isSceneShown = false
    scene?.discard()
  }

  private forget(): void {
    this.bar = undefined
    this.scene = undefined
    this.isSceneShown = false
    screen.off('display-added', this.displaysChanged)
    screen.off('display-removed', this.displaysChanged)
    screen.off('display-metrics-changed', this.displaysChanged)
  }

  private readonly displaysChanged = () => this.sequence.displaysChanged()

  private prepareIntro(): void {
    const { tips, state } = this.options
    this.isIntroPending = tips && state.barIntroCount < introLimit
    if (this.isIntroPending) state.countBarIntro()
  }

  private reportScale(): void {
    const scales = `${this.scale} ${this.chosenScale}`
    if (scales === this.reportedScales) return
    this.reportedScales = scales
    this.options.onScaleChanged?.()
  }

  // --- over the taskbar ---

  private get mayCoverTaskbar(): boolean {
    return this.platform === 'win32' && this.keepOnTop
  }

  private get needsRaise(): boolean {
    const { resting, isVisible, mayCoverTaskbar, places } = this
    if (!resting || !isVisible || !mayCoverTaskbar) return false
    return !isInside(resting, places.workAreaOf(resting))
  }

  /** Elsewhere than on Windows it would take the focus. */
  private raise(): void {
    if (this.platform !== 'win32' || !this.isVisible) return
    this.window?.moveTop()
    if (this.isSceneShown) this.scene?.window.moveTop()
  }

  private effects(): BarWindowEffects {
    const { places } = this
    const { state, log } = this.options
    return {
      bounds: () => this.window && this.bar?.bounds,
      setBounds: (bounds) => {
        if (this.window) this.bar?.setBounds(bounds)
        this.reportScale()
      },
      hide: () => this.hideNow(),
      needsRaise: () => this.needsRaise,
      raise: () => this.raise(),

      sceneBounds: () => this.scene?.bounds,
      setSceneBounds: (bounds) => {
        this.hideSceneAtRest()
        this.scene?.setBounds(bounds)
        if (this.isVisible) this.options.onPlaced?.()
      },
      makeSceneWindow: () => this.openScene(),
      dropSceneWindow: () => this.dropScene(),

      send: (message) => this.scene?.send(Channel.barScene, message),
      covered: (isCovered) => this.cover(isCovered),
      announce: (announcement) => this.bar?.send(Channel.barAnnounce, announcement),
      chrome: (grip) => this.sendChrome(grip),

      limitOf: (bounds) => places.limitOf(bounds),
      dragArea: () => places.dragArea(),
      align: (bounds) => places.align(bounds),
      home: (bounds, size) => places.first(bounds, size),
      resting: () => places.resting(),
      drop: (bounds) => places.drop(bounds),
      pointer: () => screen.getCursorScreenPoint(),

      storedScale: () => state.barScale,
      saveScale: (scale) => {
        state.setBarScale(scale)
        this.reportScale()
      },
      remember: (bounds) => places.remember(bounds),

      after(milliseconds, run) {
        const timer = setTimeout(run, milliseconds)
        return () => clearTimeout(timer)
      },
      log: (line) => log?.(line),
    }
  }

  private sendChrome(grip: Corner): void {
    this.bar?.send(Channel.barChrome, { grip, intro: this.isIntroPending })
    this.isIntroPending = false
  }
}
