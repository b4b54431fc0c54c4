import { earliest } from '../../../core/base/instants'
import type { Schedule } from '../../../core/desktop/timers'
import type { Phase } from '../../../core/model/Event'
import type { BarShows } from '../../windows/WindowStateStore'
import { SingleTimer } from '../SingleTimer'
import { BarHolds, type BusyKind, busyKinds, type Hold, holdSeconds, lingering } from './BarHolds'
import { FloorWatch } from './FloorWatch'
import { FullScreenOffer } from './FullScreenOffer'
import { FullScreenSpell } from './FullScreenSpell'
import { SeenTime } from './SeenTime'

/** For how long a full-screen application may be gone and still be the same spell. */
export const spellGraceSeconds = 120
const allHolds = Object.keys(holdSeconds) as Hold[]

/** What the score bar's controller draws. */
export interface BarDrawInput {
  readonly kind: 'collapsed' | 'expanded' | 'countdown' | 'scene'
  readonly eventId?: string
  readonly phase?: Phase
  /** Whether the match may bring the bar up by itself. */
  readonly floorAllowed: boolean
  /** The live matches, the drawn one always among them. */
  readonly liveEventIds: readonly string[]
  /** Whether its result is hidden: how often it pauses would tell of that. */
  readonly hidesResult?: boolean
  /** The presentation that plays. */
  readonly sceneId?: string
}

export interface BarPresenceEffects {
  /** Answers whether the bar is on screen already. Otherwise `appeared` tells when it is. */
  show(): boolean
  hide(): void
  /** The pointer was on a bar that went: its page can't report that any more. */
  pointerLeft(): void
  /** Something that is published may have changed. */
  changed(): void
}

interface Options {
  mode?: BarShows
  now: () => number
  schedule: Schedule
  /** Whether another application is full screen on the bar's display now. */
  fullScreen?: () => boolean
  /** Whether the bar may offer to show itself over a full-screen application. */
  offerAllowed?: () => boolean
  /** In place of `spellGraceSeconds`. */
  spellGrace?: () => number
  effects: BarPresenceEffects
}

/** "Only for animations" draws nothing between scenes, so the bar then shows whenever it is drawn. */
export function gateMode(stored: BarShows, islandScenesOnly: boolean): BarShows {
  return islandScenesOnly ? 'always' : stored
}

/**
 * Decides when the score bar is on screen. Its controller draws on, whether anybody sees it or not; with "moments"
 * the bar shows while something holds it there, and in both modes it steps aside for full-screen applications.
 */
export class BarPresence {
  private runningMode: BarShows
  private isOnScreen = false
  private drawn: BarDrawInput | undefined
  private isKept = false
  private isPointerOn = false
  /** The person let the bar go during this scene, which holds it no longer. */
  private isSceneLetGo = false
  private isStopped = false

  private readonly seenTime: SeenTime
  private readonly holds = new BarHolds()
  private readonly floor = new FloorWatch()
  private readonly spell: FullScreenSpell
  private readonly offer: FullScreenOffer
  private readonly timer: SingleTimer

  constructor(private readonly options: Options) {
    const { mode = 'moments', now, schedule, fullScreen, offerAllowed, spellGrace, effects } = options
    const onChange = () => effects.changed()
    this.runningMode = mode
    const time = neverBack(now)
    this.seenTime = new SeenTime(time)
    this.timer = new SingleTimer(schedule)
    this.spell = new FullScreenSpell({
      now: time,
      isFullScreen: fullScreen ?? (() => false),
      graceSeconds: spellGrace ?? (() => spellGraceSeconds),
      onChange,
    })
    this.offer = new FullScreenOffer({
      spell: this.spell,
      isAllowed: offerAllowed ?? (() => false),
      look: () => this.look(),
      onChange,
    })
  }

  // --- what is published ---

  get mode(): BarShows {
    return this.runningMode
  }

  get onScreen(): boolean {
    return this.isOnScreen
  }

  get kept(): boolean {
    return this.isKept
  }

  get offering(): boolean {
    return this.offer.isOn
  }

  get shownThisSpell(): boolean {
    return this.spell.isShownThisTime
  }

  /** Whether a full-screen application is over what the controller draws. */
  get fullScreenOver(): boolean {
    return this.drawn !== undefined && this.spell.holdsBarBack
  }

  get heldBack(): boolean {
    return this.fullScreenOver && !this.isOnScreen
  }

  get spellRemembered(): boolean {
    return this.spell.isOn && this.spell.isMarked
  }

  get spellWaiting(): boolean {
    return this.spell.isInGrace
  }

  // --- the controller ---

  draw(input: BarDrawInput): void {
    if (this.isStopped) return
    const before = this.drawn
    this.spell.barDrawn()
    this.drawn = input
    const bringsUp = this.floor.read(input) && input.floorAllowed
    if (this.runningMode === 'moments') {
      this.followScene(before, input)
      if (bringsUp) this.holds.extend('floor', this.now())
    }
    this.bringInLine()
  }

  private followScene(before: BarDrawInput | undefined, { kind, sceneId }: BarDrawInput): void {
    const wasScene = before?.kind === 'scene'
    if (kind === 'scene') {
      if (!wasScene || before.sceneId !== sceneId) this.isSceneLetGo = false
      this.holds.end('scene')
    } else if (wasScene && !this.isSceneLetGo) {
      this.holds.extend('scene', this.now())
    }
  }

  /** The controller has nothing to show any more. */
  coreHide(): void {
    if (this.isStopped) return
    const wasPublished = this.isKept || this.heldBack
    this.spell.barHidden()
    this.offer.stop()
    this.floor.hid()
    this.holds.endAll()
    this.timer.stop()
    this.drawn = undefined
    this.isKept = false
    this.isSceneLetGo = false
    this.isPointerOn = false
    if (this.isOnScreen) this.remove()
    else if (wasPublished) this.options.effects.changed()
  }

  // --- the bar's window and its page ---

  /** What the bar is shown for counts from here: before, nobody saw it. */
  appeared(): void {
    if (this.isStopped || this.seenTime.patience === undefined) return
    this.seenTime.goOn()
    this.bringInLine()
  }

  hover(inside: boolean): void {
    if (this.isStopped || !(inside ? this.isOnScreen : this.isPointerOn)) return
    this.isPointerOn = inside
    if (inside) this.holds.end('pointer')
    else this.holds.extend('pointer', this.now())
    this.bringInLine()
  }

  /** A gesture or the menu begins or goes on, or has ended. */
  busy(kind: BusyKind, on: boolean): void {
    if (this.isStopped || (on && !this.isOnScreen)) return
    if (on) this.holds.extend(kind, this.now())
    else this.holds.end(kind)
    this.bringInLine()
  }

  // --- the person ---

  /** Keeps the bar until it is let go or has nothing to show. */
  keep(): void {
    // With nothing drawn it would hold the next match's bar for its whole length.
    if (this.isStopped || this.isKept || !this.drawn) return
    this.isKept = true
    this.options.effects.changed()
    this.bringInLine()
  }

  /** The bar goes at once, unless a gesture or the menu is under way, and comes back for the next reason. */
  letGo(): void {
    if (this.isStopped) return
    const { isKept: wasKept, isOnScreen: wasOnScreen } = this
    this.isKept = false
    this.holds.end(...lingering)
    this.isSceneLetGo = true
    this.offer.stop()
    this.bringInLine(!this.holds.hasAny(busyKinds, this.now()))
    if (wasKept && this.isOnScreen === wasOnScreen) this.options.effects.changed()
  }

  peek(seconds: number): void {
    if (this.isStopped) return
    this.holds.extend('peek', this.now(), seconds)
    this.bringInLine()
  }

  setMode(mode: BarShows): void {
    if (this.isStopped || mode === this.runningMode) return
    this.runningMode = mode
    if (mode === 'always') {
      this.isKept = false
      // An offer that the pointer has just left keeps its time.
      this.holds.end(...lingering.filter((hold) => hold !== 'pointer' || !this.offer.isOn))
    } else {
      // Who has just chosen this sees the bar, and then sees it go.
      this.holds.extend('peek', this.now())
    }
    this.options.effects.changed()
    this.bringInLine()
  }

  // --- full-screen applications ---

  /** The offer's button: the bar shows over the application until that one's spell ends. */
  showThisTime(): void {
    if (this.isStopped || !this.fullScreenOver) return
    this.spell.showThisTime()
    this.offer.stop()
    this.options.effects.changed()
    this.bringInLine()
  }

  /** An application may have gone full screen or left it. */
  fullScreenChanged(): void {
    if (this.isStopped) return
    this.spell.forgetStale()
    if (!this.drawn && !this.spell.isMarked) return
    const was = this.spell.isOn
    if (this.look() !== was) this.bringInLine()
  }

  /** The bar no longer hides over full-screen applications. */
  fullScreenSwitchedOff(): void {
    if (this.isStopped) return
    this.fullScreenChanged()
    if (this.spell.isOn || !this.spell.isMarked) return
    this.spell.forgetMark()
    this.options.effects.changed()
  }

  /** The bar was switched off. While it is still drawn, its hide follows and this is called again. */
  forgetSpell(): void {
    if (this.isStopped || this.drawn || !this.spell.isMarked) return
    this.spell.forget()
    this.options.effects.changed()
  }

  stop(): void {
    this.isStopped = true
    this.timer.stop()
    this.spell.forget()
  }

  private now(): number {
    return this.seenTime.now()
  }

  private look(): boolean {
    return this.spell.look(this.drawn !== undefined)
  }

  // --- the window ---

  /** Shows or removes the bar's window, and sets the one timer for when that may change by itself. */
  private bringInLine(removeNow = false): void {
    const { effects } = this.options
    const now = this.now()
    this.timer.stop()
    const mayShow = this.drawn !== undefined && !removeNow
    const isWanted = mayShow && this.isWanted(now)
    if (isWanted && !this.isOnScreen) {
      this.isOnScreen = true
      this.seenTime.stop()
      if (effects.show()) this.seenTime.goOn()
      effects.changed()
    } else if (!isWanted && this.isOnScreen) {
      this.remove()
    }
    if (!mayShow) this.offer.stop()
    if (this.isOnScreen) this.setTimer(now)
  }

  private isWanted(now: number): boolean {
    const isPeeking = this.holds.has('peek', now)
    this.offer.review(now, isPeeking, this.isPointerOn || this.holds.has('pointer', now))
    if (isPeeking || this.offer.isOn) return true
    if (!this.isHeld(now)) return false
    // Asked afresh before the bar appears, so that it never comes up over an application only to leave again.
    if (!this.isOnScreen) this.look()
    return !this.spell.holdsBarBack
  }

  private isHeld(now: number): boolean {
    return (
      this.runningMode === 'always' ||
      this.isKept ||
      this.isPointerOn ||
      (this.drawn?.kind === 'scene' && !this.isSceneLetGo) ||
      this.holds.hasAny(allHolds, now)
    )
  }

  private remove(): void {
    const { effects } = this.options
    this.isOnScreen = false
    this.seenTime.goOn()
    effects.hide()
    if (this.isPointerOn) {
      this.isPointerOn = false
      effects.pointerLeft()
    }
    effects.changed()
  }

  private setTimer(now: number): void {
    const { patience } = this.seenTime
    if (patience !== undefined) {
      this.timer.set(patience, () => this.appeared())
      return
    }
    const holds = this.runningMode === 'moments' ? allHolds : this.alwaysTimed
    const ends = [...holds.map((hold) => this.holds.endOf(hold)), this.offer.until]
    const next = earliest(...ends.filter((end) => end !== undefined && end > now))
    if (next !== undefined) this.timer.set((next - now) / 1000, () => this.bringInLine())
  }

  /** A bar that always shows goes by itself only over a full-screen application. */
  private get alwaysTimed(): readonly Hold[] {
    if (this.offer.isOn) return ['peek', 'pointer']
    return this.spell.holdsBarBack ? ['peek'] : []
  }
}

/** Every rule here is a length of time: a clock set back must not keep the bar on screen for as long. */
function neverBack(clock: () => number): () => number {
  let last = clock()
  let lost = 0
  return () => {
    const time = clock()
    lost += Math.max(0, last - time)
    last = time
    return time + lost
  }
}
