/** How far the pointer travels, in pixels of the screen, before a press is a drag. */
const dragThreshold = 4

interface Pointer {
  pointerId: number
  screenX: number
  screenY: number
  buttons: number
}

interface BarPressEffects {
  hasCapture(pointerId: number): boolean
  capture(pointerId: number): void
  release(pointerId: number): void
  dragStart(): void
  /** The main process reads the pointer itself. */
  dragMove(): void
  dragEnd(): void
  /** A press ended whose release never came. */
  recovered(): void
}

interface Held {
  /** Of the press, and then of the move that made a drag of it: virtual machines press by one and move by another. */
  pointerId: number
  from: { x: number; y: number }
  isDragging: boolean
}

/** Tells a click on the score bar from a drag of it. The click that ends a drag opens nothing. */
export class BarPress {
  private press: Held | undefined
  private swallows = false

  constructor(private readonly effects: BarPressEffects) {}

  get held(): boolean {
    return this.press !== undefined
  }

  get dragging(): boolean {
    return this.press?.isDragging === true
  }

  clearSwallow(): void {
    this.swallows = false
  }

  swallowNextClick(): void {
    this.swallows = true
  }

  /** Answers whether this click is to be stopped. */
  click(): boolean {
    const { swallows } = this
    this.swallows = false
    return swallows
  }

  down({ pointerId, screenX, screenY }: Pointer): void {
    this.lose()
    // What a lost drag would have swallowed is not this press's click.
    this.clearSwallow()
    this.press = { pointerId, from: { x: screenX, y: screenY }, isDragging: false }
  }

  move({ pointerId, screenX, screenY, buttons }: Pointer): void {
    const { press, effects } = this
    if (!press) return
    if (buttons === 0) {
      // Another pointer may lie about while a finger drags.
      if (press.pointerId === pointerId) this.lose()
      return
    }
    if (!press.isDragging) {
      if (Math.hypot(screenX - press.from.x, screenY - press.from.y) < dragThreshold) return
      press.isDragging = true
      press.pointerId = pointerId
      quietly(() => effects.capture(pointerId))
      effects.dragStart()
    }
    effects.dragMove()
  }

  up(): void {
    this.end()
  }

  lostCapture(pointerId: number): void {
    if (this.press?.pointerId === pointerId) this.lose()
  }

  private lose(): void {
    if (this.press) this.end(true)
  }

  private end(isLost = false): void {
    const { press, effects } = this
    if (!press) return
    // Releasing the capture tells of its loss, which must find no press.
    this.press = undefined
    quietly(() => effects.hasCapture(press.pointerId) && effects.release(press.pointerId))
    if (isLost) effects.recovered()
    if (!press.isDragging) return
    this.swallowNextClick()
    effects.dragEnd()
  }
}

/** A pointer may be gone before its capture is. */
function quietly(run: () => unknown): void {
  try {
    run()
  } catch {
    // There is nothing left to hold or to release.
  }
}
