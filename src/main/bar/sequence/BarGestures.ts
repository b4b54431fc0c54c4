import { maxBarScale } from '../../../shared/barSizes'
import { clampInto, dragged, type Point, type Rectangle } from '../../windows/rectangles'
import { type BarAnchor, barAnchor, gripScale } from '../barPlacement'
import { SingleTimer } from '../SingleTimer'
import type { BarFrame } from './BarFrame'
import type { BarWindowEffects } from './BarWindowEffects'

/** A gesture not heard of for this long has lost its pointer, and must not hold scenes back. */
const idleMs = 10_000

type GestureKind = 'drag' | 'resize'

interface Gesture {
  readonly kind: GestureKind
  /** The bar may move from now on. Answers false when there is no bar any more. */
  begin(): boolean
  move(): void
  finish(): void
}

interface GestureDeps {
  effects: BarWindowEffects
  frame: BarFrame
  isSceneDrawn: () => boolean
  /** Ends the scene at once; `sceneCleared` follows. */
  clearScene: () => void
  /** The bar has come to rest after a gesture. */
  onSettled: () => void
}

/** The drag of the bar and the pull at its grip, one at a time. During a scene a gesture waits until that has gone. */
export class BarGestures {
  private current: Gesture | undefined
  private isWaiting = false
  /** The release came while the gesture waited. */
  private isReleased = false
  private readonly idle: SingleTimer

  constructor(private readonly deps: GestureDeps) {
    this.idle = new SingleTimer(deps.effects.after)
  }

  get isOn(): boolean {
    return this.current !== undefined
  }

  /** Whether the person holds the bar or its grip. */
  get isHeld(): boolean {
    return this.isOn && !this.isReleased
  }

  isOf(kind: GestureKind): boolean {
    return this.current?.kind === kind
  }

  /** A drag that begins during another takes its place: the release of that one was lost. */
  startDrag(): void {
    if (!this.isOf('resize')) this.start(new Drag(this.deps))
  }

  startResize(): void {
    const bar = this.deps.frame.resting
    if (bar && !this.isOn) this.start(new Resize(this.deps, bar))
  }

  move(kind: GestureKind): void {
    if (!this.isOf(kind) || this.isReleased) return
    this.awaitNext()
    if (!this.isWaiting) this.current?.move()
  }

  end(kind: GestureKind): void {
    if (!this.isOf(kind)) return
    if (this.isWaiting) {
      this.isReleased = true
      return
    }
    const gesture = this.current
    this.drop()
    gesture?.finish()
    this.deps.onSettled()
  }

  /** Ends whatever is under way, as its release would. */
  endAny(): void {
    if (this.current) this.end(this.current.kind)
  }

  /** Forgets whatever is under way and leaves the bar as it is. */
  drop(): void {
    this.idle.stop()
    this.current = undefined
  }

  /** Nothing is drawn over the bar any more: a gesture that waited goes to where the pointer has taken it. */
  sceneCleared(): void {
    const { current } = this
    if (!current || !this.isWaiting) return
    if (this.isReleased || !current.begin()) {
      this.drop()
      return
    }
    this.isWaiting = false
    this.move(current.kind)
  }

  private start(gesture: Gesture): void {
    const isWaiting = this.deps.isSceneDrawn()
    if (!isWaiting && !gesture.begin()) return
    this.current = gesture
    this.isWaiting = isWaiting
    this.isReleased = false
    this.awaitNext()
    if (isWaiting) this.deps.clearScene()
  }

  private awaitNext(): void {
    this.idle.set(idleMs, () => this.endAny())
  }
}

type Parts = Pick<GestureDeps, 'effects' | 'frame'>

class Drag implements Gesture {
  readonly kind = 'drag'
  private readonly pressed: Point
  private from: Rectangle | undefined

  constructor(private readonly parts: Parts) {
    this.pressed = parts.effects.pointer()
  }

  begin(): boolean {
    this.from = this.parts.frame.resting
    return this.from !== undefined
  }

  move(): void {
    const { effects } = this.parts
    if (!this.from) return
    effects.setBounds(clampInto(dragged(this.from, this.pressed, effects.pointer()), effects.dragArea()))
  }

  finish(): void {
    const { effects, frame } = this.parts
    const bar = frame.resting
    if (bar) effects.setBounds(effects.drop(bar))
  }
}

/** The anchor and the largest scale are those of the press, so the grip never jumps to another corner. */
class Resize implements Gesture {
  readonly kind = 'resize'
  private readonly pressed: Point
  private readonly startScale: number
  private readonly anchor: BarAnchor
  private readonly largest: number

  constructor(
    private readonly parts: Parts,
    bar: Rectangle,
  ) {
    const { effects, frame } = parts
    const area = effects.limitOf(bar)
    this.pressed = effects.pointer()
    this.startScale = frame.scale
    this.anchor = barAnchor(bar, area)
    this.largest = maxBarScale(area)
  }

  begin(): boolean {
    return this.parts.frame.resting !== undefined
  }

  move(): void {
    const { effects, frame } = this.parts
    const { startScale, anchor, pressed, largest } = this
    const scale = gripScale(startScale, anchor.point, pressed, effects.pointer(), largest)
    if (scale !== frame.scale) frame.resize(scale, anchor)
  }

  finish(): void {
    const { effects, frame } = this.parts
    const bar = frame.resting
    if (!bar || frame.scale === this.startScale) return
    effects.saveScale(frame.scale)
    effects.remember(bar)
  }
}
