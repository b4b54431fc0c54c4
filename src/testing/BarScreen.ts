import { cornerPoint, fittedBarScale, scoreBarHome, snapToWorkArea } from '../main/bar/barPlacement'
import type { BarWindowEffects } from '../main/bar/sequence/BarWindowEffects'
import { BarWindowSequence } from '../main/bar/sequence/BarWindowSequence'
import { boundingRect, clampInto, overlapArea, type Point, type Rectangle } from '../main/windows/rectangles'
import type { BarSceneMessage, WirePresentation } from '../shared/BarScene'
import { barSizesAt, type Corner, type Size } from '../shared/barSizes'
import type { HandClock } from './HandClock'

export const firstDisplay: Rectangle = { x: 0, y: 0, width: 1920, height: 1040 }
export const secondDisplay: Rectangle = { x: 1920, y: 0, width: 1280, height: 1000 }

/** Seconds until a page has painted, until it listens, and until a message is there. */
const paint = 0.06
const listen = 0.1
const transit = 0.004

interface BarWindow {
  bounds: Rectangle
  isVisible: boolean
  /** What its page was told. */
  isCovered?: boolean
}

interface SceneWindow {
  bounds: Rectangle
  isVisible: boolean
  drawn?: { id: string; corner: Corner; inset: number; rest: Size }
  cancelClose?: () => void
}

export function sceneNamed(id: string): WirePresentation {
  return { entry: { id } } as WirePresentation
}

/**
 * The desktop with the score bar's two windows and their pages, driven by the sequence. It throws whenever a person
 * would see two bars, a scene without its bar, or a bar that moves under a scene.
 */
export class BarScreen {
  displays = [firstDisplay, secondDisplay]
  pointer: Point = { x: 0, y: 0 }
  storedScale = 1
  private chosenDisplay?: Rectangle
  /** Where the bar was last remembered. */
  remembered?: Rectangle
  isOverTaskbar = false
  /** How far the system puts the scene window from where it was asked to. */
  sceneOffset = 0
  isScenePageSilent = false
  /** Seconds by which the scene page's answers are late. */
  delay = 0

  bar?: BarWindow
  scene?: SceneWindow
  /** What the pages were sent, since it was last read. */
  private messages: string[] = []
  readonly log: string[] = []
  raised = 0
  onAppeared = () => {}

  readonly effects: BarWindowEffects
  readonly sequence: BarWindowSequence

  constructor(readonly clock: HandClock) {
    this.effects = this.makeEffects()
    this.sequence = new BarWindowSequence(this.effects)
  }

  takeSent(): string[] {
    return this.messages.splice(0)
  }

  /** The scene that a person sees. */
  get seenScene(): string | undefined {
    return this.scene?.isVisible ? this.scene.drawn?.id : undefined
  }

  get seesBar(): boolean {
    return this.bar?.isVisible === true
  }

  // --- what the core asks of the score bar's window ---

  show(): void {
    this.sequence.keep()
    if (!this.bar) this.open()
  }

  hide(): void {
    if (this.sequence.hide()) this.hideNow()
  }

  play(id: string): void {
    this.sequence.playOnceShown(sceneNamed(id))
  }

  /** The person chooses the display that the bar stands on. */
  showOn(display: Rectangle): void {
    this.chosenDisplay = display
    this.remembered = undefined
    this.sequence.displayChosen()
  }

  // --- what happens to it ---

  /** The scene page's process died and its page loads again. */
  reloadScenePage(): void {
    const { scene } = this
    if (!scene) return
    this.loadScenePage({ bounds: scene.bounds, isVisible: scene.isVisible })
    this.sequence.pageLoading()
  }

  loseSceneWindow(): void {
    if (this.scene) this.sequence.sceneLost('its window closed')
  }

  setDisplays(displays: Rectangle[]): void {
    this.displays = displays
    this.sequence.displaysChanged()
  }

  // --- the windows ---

  private open(): void {
    const bar: BarWindow = { bounds: this.restingPlace(), isVisible: false }
    this.bar = bar
    this.sequence.windowsCreated(this.restingScale)
    this.makeScene()
    this.later(paint, bar, () => {
      bar.bounds = this.restingPlace()
      this.sequence.useScale(this.restingScale)
      bar.isVisible = true
      this.sequence.barShown()
      this.onAppeared()
    })
    this.later(listen, bar, () => this.sequence.barPageReady())
  }

  private makeScene(): void {
    this.loadScenePage({ bounds: { x: 0, y: 0, ...barSizesAt(1).scene }, isVisible: false })
  }

  /** What was on its way to the page before is lost. */
  private loadScenePage(scene: SceneWindow): void {
    this.scene = scene
    // Shown after the bar, whose window owns it.
    this.later(paint, scene, () => {
      if (scene.isVisible) return
      scene.isVisible = true
      this.sequence.sceneShown()
    })
    this.later(listen, scene, () => this.sequence.pageReady())
  }

  private hideNow(): void {
    this.bar = undefined
    this.scene = undefined
    this.sequence.windowsGone()
  }

  private get restingScale(): number {
    return fittedBarScale(this.storedScale, this.restingDisplay)
  }

  private restingPlace(): Rectangle {
    const { restingDisplay: area, remembered } = this
    const { rest } = barSizesAt(this.restingScale)
    const isThere = remembered && overlapArea(remembered, area) > 0
    return isThere ? clampInto({ ...remembered, ...rest }, area) : scoreBarHome(area, rest)
  }

  /** The one that the bar was last put on, while it is there. */
  private get restingDisplay(): Rectangle {
    const { displays, remembered, chosenDisplay } = this
    const isLast = (area: Rectangle) =>
      remembered ? overlapArea(remembered, area) > 0 : area === chosenDisplay
    return displays.find(isLast) ?? displays[0]!
  }

  private areaOf(bounds: Rectangle): Rectangle {
    return this.displays.reduce((most, area) =>
      overlapArea(bounds, area) > overlapArea(bounds, most) ? area : most,
    )
  }

  /** Nothing reaches a window that has gone. */
  private later(seconds: number, window: BarWindow | SceneWindow, run: () => void): () => void {
    return this.clock.schedule(seconds, () => {
      if (window !== this.bar && window !== this.scene) return
      run()
      this.look()
    })
  }

  // --- the scene page ---

  private receive(scene: SceneWindow, message: BarSceneMessage): void {
    scene.cancelClose?.()
    if (message.kind !== 'end') {
      const { presentation, corner, inset = 0, rest } = message.scene
      scene.drawn = { id: presentation.entry.id, corner, inset, rest }
    } else if (!this.isScenePageSilent) {
      scene.cancelClose = this.later(this.delay + (message.immediate ? 0.016 : 0.2), scene, () => {
        scene.drawn = undefined
        this.later(transit, scene, () => this.sequence.closed(message.cycle))
      })
    }
  }

  /** What a person would notice. */
  private look(): void {
    const { bar, scene } = this
    if (!scene?.drawn) return
    const { id, corner, inset, rest } = scene.drawn
    const seen = `${id} at ${JSON.stringify(scene.bounds)} over ${JSON.stringify(bar)}`
    if (!bar?.isVisible || !scene.isVisible) throw new Error(`A scene without its bar: ${seen}`)
    const [over, under] = [cornerPoint(scene.bounds, corner), cornerPoint(bar.bounds, corner)]
    const isSameBar = rest.width === bar.bounds.width && rest.height === bar.bounds.height
    if (Math.abs(over.x - under.x) !== inset || over.y !== under.y || !isSameBar)
      throw new Error(`Two bars: ${seen}`)
    if (bar.isCovered === false) throw new Error(`The bar's controls show through: ${seen}`)
  }

  private move(window: BarWindow | SceneWindow | undefined, bounds: Rectangle): void {
    if (!window) return
    if (this.scene?.drawn) throw new Error(`Moved during ${this.scene.drawn.id}`)
    window.bounds = { ...bounds }
  }

  private makeEffects(): BarWindowEffects {
    const limitOf = (bounds: Rectangle) => this.areaOf(bounds)
    const tell = (message: string) => this.messages.push(message)
    return {
      bounds: () => this.bar?.bounds,
      setBounds: (bounds) => this.move(this.bar, bounds),
      hide: () => this.hideNow(),
      needsRaise: () => this.isOverTaskbar,
      raise: () => {
        this.raised += 1
      },
      sceneBounds: () => this.scene?.bounds,
      setSceneBounds: (bounds) => this.move(this.scene, { ...bounds, x: bounds.x + this.sceneOffset }),
      makeSceneWindow: () => this.makeScene(),
      dropSceneWindow: () => {
        this.scene = undefined
      },
      send: (message) => {
        const { scene } = this
        const what = message.kind === 'end' ? (message.immediate ? 'at once' : '') : idOf(message)
        tell(`${message.kind} ${message.cycle} ${what}`.trim())
        if (scene) this.later(transit, scene, () => this.receive(scene, message))
      },
      covered: (isCovered) => {
        tell(isCovered ? 'covered' : 'uncovered')
        if (this.bar) this.bar.isCovered = isCovered
      },
      announce: ({ entry }) => tell(`say ${entry.id}`),
      chrome: (grip) => tell(`grip ${grip}`),
      limitOf,
      dragArea: () => boundingRect(this.displays)!,
      align: (bounds) => clampInto(bounds, limitOf(bounds)),
      home: (bounds, size) => scoreBarHome(limitOf(bounds), size),
      resting: () => ({ scale: this.restingScale, bounds: this.restingPlace() }),
      drop: (bounds) => {
        this.remembered = snapToWorkArea(bounds, limitOf(bounds))
        return this.remembered
      },
      pointer: () => this.pointer,
      storedScale: () => this.storedScale,
      saveScale: (scale) => {
        this.storedScale = scale
      },
      remember: (bounds) => {
        this.remembered = bounds
      },
      after: (milliseconds, run) => this.clock.schedule(milliseconds / 1000, run),
      log: (line) => this.log.push(line),
    }
  }
}

function idOf(message: Exclude<BarSceneMessage, { kind: 'end' }>): string {
  return message.scene.presentation.entry.id
}
