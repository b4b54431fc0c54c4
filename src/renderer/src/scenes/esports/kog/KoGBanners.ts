import type { Side } from '../../../../../core/model/Incident'
import { CGRect } from '../../kit/CGRect'
import type { Color } from '../../kit/Color'
import { DrawingSheet } from '../../kit/DrawingSheet'
import { Path } from '../../kit/Path'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, polygon } from '../../kit/shapes'
import { smallEmblem } from '../EsportsPack'
import { diamond } from '../shapes'

/** In sides of the square that they hang in, from its top left corner. */
const marks = {
  rod: { top: 0.07, height: 0.13, halfSpan: 0.46 },
  /** The knobs at the ends of the rod, and how far they are from its middle. */
  finial: { radius: 0.085, reach: 0.41 },
  banner: { top: 0.17, length: 0.77, notch: 0.18 },
  /** Cut out of the cloth: its centre below the banner's top, and half its diagonal. */
  cut: { drop: 0.22, half: 0.065 },
  /** The cloth that is still wound up, and how far it stands out beside the banner. */
  roll: { thickness: 0.1, wider: 0.02, thinnest: 0.5 },
}

const spans: Record<Side, { readonly left: number; readonly right: number }> = {
  home: { left: 0.13, right: 0.42 },
  away: { left: 0.58, right: 0.87 },
}

/** Two banners, one for each side, that hang from a rod. */
export class KoGBanners {
  private readonly grid: DrawingSheet

  constructor(square: CGRect) {
    this.grid = new DrawingSheet(square, 1)
  }

  /** The rod with its finials, drawn out of a dot in the middle. */
  rod(spread = 1): Path {
    const { top, height, halfSpan } = marks.rod
    const half = Math.max(height / 2, halfSpan * spread)
    return Path.roundedRect(this.grid.rect(0.5 - half, top, 2 * half, height), this.grid.length(height / 2))
  }

  finials(spread = 1): Path {
    const { radius, reach } = marks.finial
    const y = marks.rod.top + marks.rod.height / 2
    return Path.build((path) => {
      for (const aside of [-reach, reach]) {
        path.addPath(circle(this.grid.point(0.5 + aside * spread, y), this.grid.length(radius * spread)))
      }
    })
  }

  /** To be filled by the even-odd rule where it has its cut. */
  banner(side: Side, withCut = true): Path {
    const { left, right } = spans[side]
    const { top, length, notch } = marks.banner
    const [middle, foot] = [(left + right) / 2, top + length]
    const cloth = polygon(
      this.grid.point(left, top),
      this.grid.point(right, top),
      this.grid.point(right, foot),
      this.grid.point(middle, foot - notch),
      this.grid.point(left, foot),
    )
    if (withCut)
      cloth.addPath(diamond(this.grid.point(middle, top + marks.cut.drop), this.grid.length(marks.cut.half)))
    return cloth
  }

  /** Down to where the cloth has come when a part of it is unrolled. */
  unrolled(part: number): CGRect {
    return this.grid.rect(0, 0, 1, marks.banner.top + marks.banner.length * part)
  }

  /** What is still wound up there; nothing at the very end. */
  roll(side: Side, part: number): Path {
    const { left, right } = spans[side]
    const { wider, thinnest } = marks.roll
    const thickness = marks.roll.thickness * (1 - part)
    if (this.grid.length(thickness) < thinnest) return new Path()
    const middle = marks.banner.top + marks.banner.length * part
    const box = this.grid.rect(left - wider, middle - thickness / 2, right - left + 2 * wider, thickness)
    return Path.roundedRect(box, box.height / 2)
  }
}

/** Both banners unrolled, in one colour; small, they have neither finials nor cuts. */
export function drawKoGEmblem(context: SceneContext, side: number, tint: Color): void {
  const isSmall = side <= smallEmblem
  const banners = new KoGBanners(new CGRect(0, 0, side, side))
  context.fill(banners.rod(), tint)
  if (!isSmall) context.fill(banners.finials(), tint)
  const cloth = banners.banner('home', !isSmall)
  cloth.addPath(banners.banner('away', !isSmall))
  context.fill(cloth, tint, { eoFill: true })
}
