import { sameValue } from '../../../core/base/values'
import type { Corner, Size } from '../../../shared/barSizes'
import { hasSize } from '../../windows/placeWindow'
import type { Rectangle } from '../../windows/rectangles'
import { cornerPoint, sceneBarBounds } from '../barPlacement'
import type { BarWindowEffects } from './BarWindowEffects'

interface Placed {
  /** The bar that the scene window was laid over. */
  readonly bar: Rectangle
  /** The corner the two share. */
  readonly corner: Corner
  /** How far the scene window's corner lies beside the bar's. */
  readonly inset: number
  readonly size: Size
  /** Whether they share it to the pixel, without which a scene would show a second bar. */
  readonly isAligned: boolean
}

/** Lays the scene window over the bar. */
export class ScenePlacement {
  private placed: Placed | undefined

  constructor(private readonly effects: BarWindowEffects) {}

  /** Where scenes are drawn, if the scene window lies on this bar. */
  on(bar: Rectangle): Placed | undefined {
    return this.placed?.isAligned && sameValue(this.placed.bar, bar) ? this.placed : undefined
  }

  forget(): void {
    this.placed = undefined
  }

  place(bar: Rectangle, scene: Size): void {
    const { effects } = this
    const { bounds, corner } = sceneBarBounds(bar, effects.limitOf(bar), scene)
    const { x, y } = cornerPoint(bar, corner)
    const isMovedIn = cornerPoint(bounds, corner).x !== x
    const asked = isMovedIn ? { ...bounds, x: effects.align(bounds).x } : bounds
    const wanted = { x: cornerPoint(asked, corner).x, y }
    const got = this.put(asked)
    const isAligned = got !== undefined && sameValue(cornerPoint(got, corner), wanted)
    if (got && !isAligned) {
      const places = `bar ${text(bar)}, asked ${text(asked)}, got ${text(got)}`
      effects.log(
        `The score bar's scene window is not on the bar's ${corner} corner (${places}): no scene plays until it is placed again.`,
      )
    }
    const { width, height } = got ?? asked
    this.placed = { bar, corner, inset: Math.abs(wanted.x - x), size: { width, height }, isAligned }
  }

  /** Asks once more where the system puts the window elsewhere. Answers where it is then. */
  private put(asked: Rectangle): Rectangle | undefined {
    const { effects } = this
    const read = () => {
      const got = effects.sceneBounds()
      return got && hasSize(got, asked) ? { ...asked, x: got.x, y: got.y } : got
    }
    effects.setSceneBounds(asked)
    if (!sameValue(read(), asked)) effects.setSceneBounds(asked)
    return read()
  }
}

function text({ x, y, width, height }: Rectangle): string {
  return `${x},${y} ${width}x${height}`
}
