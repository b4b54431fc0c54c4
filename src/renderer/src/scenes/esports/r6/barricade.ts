import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { smallEmblem } from '../EsportsPack'

/** Lengths in fractions of the square's side. */
export interface BarricadeStyle {
  readonly doorway: {
    readonly inset: number
    readonly thickness: number
    readonly top: number
    readonly foot: number
  }
  readonly slat: { readonly thickness: number; readonly tops: readonly number[] }
  /** The part of the opening that a retracted slat still covers. */
  readonly stub: number
}

export const fullBarricade: BarricadeStyle = {
  doorway: { inset: 0.1, thickness: 0.12, top: 0.06, foot: 0.94 },
  slat: { thickness: 0.1, tops: [0.26, 0.43, 0.6, 0.77] },
  stub: 0.36,
}

const simpleBarricade: BarricadeStyle = {
  doorway: { inset: 0.08, thickness: 0.16, top: 0.08, foot: 0.92 },
  slat: { thickness: 0.15, tops: [0.31, 0.53, 0.75] },
  stub: 0.4,
}

/** When the uppermost slat retracts; each further one does so `later`. */
const beats = { retract: [0.2, 0.4], later: 0.14 } as const

const slatCorner = 0.25

/** A doorway barred by slats, which retract into its posts by turns: left, right, left. */
export function barricade(square: CGRect, style: BarricadeStyle, t = 1): { doorway: Path; slats: Path } {
  const { inset, thickness, top, foot } = style.doorway
  const { slat, stub } = style
  const place = (x: number, y: number, w: number, h: number) =>
    new CGRect(square.x + x * square.width, square.y + y * square.width, w * square.width, h * square.width)

  const doorway = Path.build((path) => {
    path.addRect(place(inset, top, 1 - 2 * inset, thickness))
    path.addRect(place(inset, top, thickness, foot - top))
    path.addRect(place(1 - inset - thickness, top, thickness, foot - top))
  })

  const [left, right] = [inset + thickness, 1 - inset - thickness]
  const corner = slatCorner * slat.thickness * square.width
  const slats = Path.build((path) => {
    for (const [index, y] of slat.tops.entries()) {
      const later = beats.later * index
      const retracted = cubic.inOut(segment(t, beats.retract[0] + later, beats.retract[1] + later))
      const length = (right - left) * mix(1, stub, retracted)
      const bar = place(index % 2 === 0 ? left : right - length, y, length, slat.thickness)
      path.addRoundedRect(bar, { width: corner, height: corner })
    }
  })
  return { doorway, slats }
}

/** The way in lies open, in one colour. */
export function drawR6Emblem(context: SceneContext, side: number, tint: Color): void {
  const style = side <= smallEmblem ? simpleBarricade : fullBarricade
  const { doorway, slats } = barricade(new CGRect(0, 0, side, side), style)
  // As one shape: two fills would leave a hairline between a slat and its post.
  doorway.addPath(slats)
  context.fill(doorway, tint)
}
