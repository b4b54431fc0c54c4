/*
 * Draws an emblem with a result plate under it, both placed by one layout that depends on the size
 * alone. Over time the dashed outline of the old plate fades, a filled plate drops into the same
 * rectangle, and two brackets move in from the sides. Each frame is worked out afresh from `t`.
 */
import { CGRect, type CGSize } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { bracket } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { wonByLine } from '../../signs/wonByLine'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { drawEsportsAdminEmblem } from './drawEsportsAdminEmblem'

/**
 * The beats overlap: the new plate starts to drop at 0.35 while the old one fades until 0.55, so
 * the place is not left bare between them.
 */
const beats = {
  oldFades: [0.15, 0.55],
  newDrops: [0.35, 0.75],
  close: [0.55, 0.85],
} as const

const marks = {
  emblem: { ofHeight: 0.4, most: 44, smallest: 8 },
  result: { ofHeight: 0.1, least: 6, width: 0.9, gap: 6, corner: 3, drop: 6, opacity: 0.9 },
  old: { lineWidth: 1.5, dash: [3, 2] },
  brackets: { from: 18, to: 8, above: 7, arm: 7, width: 2 },
}

/** A new result takes the old one's place under the emblem, and brackets close round both. */
export const EsportsAdminCorrectionScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'correction stage',
    line: wonByLine,
    draw(context, size, t) {
      const { side, centre, result } = layoutOf(size)
      const { corner, drop, opacity } = marks.result
      drawEsportsAdminEmblem(context, emblem, { centre, side })
      // At a height of 20 or less the side is 8 or less, and the emblem stands alone.
      if (side <= marks.emblem.smallest) return

      const old = inks.muted.opacity(1 - segment(t, ...beats.oldFades))
      context.stroke(Path.roundedRect(result, corner), old, marks.old)

      const dropped = segment(t, ...beats.newDrops)
      // Starts 6 points above its place and lands exactly on the old outline, gaining opacity up
      // to 0.9 on the way.
      const dropping = result.offsetBy(0, -drop * (1 - cubic.out(dropped)))
      context.fill(Path.roundedRect(dropping, corner), inks.fg.opacity(opacity * dropped))

      const { from, to, above, arm, width } = marks.brackets
      const aside = side / 2 + mix(from, to, cubic.out(segment(t, ...beats.close)))
      const [top, bottom] = [centre.y - side / 2 - above, result.maxY + above]
      // Facing 1 puts a bracket left of the centre, -1 one to the right. With a side of 40 they
      // close from 38 to 28 points off the centre.
      for (const facing of [1, -1] as const) {
        const middle = { x: centre.x - facing * aside, y: (top + bottom) / 2 }
        context.stroke(bracket(middle, bottom - top, facing, arm), inks.fg, roundLine(width))
      }
    },
  })

/** The emblem and the result under it, in the middle of the stage as a pair. */
function layoutOf({ width, height }: CGSize) {
  const { emblem, result } = marks
  const side = Math.min(emblem.ofHeight * height, emblem.most)
  const tall = Math.max(result.least, result.ofHeight * height)
  // At a height of 100 the side is 40 and the plate 10 tall; with the gap of 6 that makes 56, so
  // the pair starts at 22 and ends at 78.
  const top = (height - (side + result.gap + tall)) / 2
  const wide = result.width * side
  return {
    side,
    centre: { x: width / 2, y: top + side / 2 },
    result: new CGRect((width - wide) / 2, top + side + result.gap, wide, tall),
  }
}
