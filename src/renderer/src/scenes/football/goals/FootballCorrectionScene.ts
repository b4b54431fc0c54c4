/*
 * Shows a correction as one block giving way to another between two brackets. Three overlapping
 * beats drive it: the dashed block fades, the filled one comes down, and the brackets move in.
 * Both blocks come from `blockAbove`, so they share size and place once the drop reaches 0.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { bracket } from '../../kit/shapes'
import { stageScene } from '../../stageScene'

/**
 * The new block starts at 0.35, before the old one is gone at 0.55, so the place is not left empty
 * between them.
 */
const beats = { dissolve: [0.15, 0.55], replace: [0.35, 0.75], reconcile: [0.55, 0.85] } as const

/** An old block fades, a new one drops into its place, and the brackets round it close. */
export const FootballCorrectionScene = stageScene({
  name: 'correction stage',
  draw(context, { width, height }, t) {
    const centre = { x: width / 2, y: height / 2 }
    const [blockWidth, blockHeight] = [Math.min(22, 0.15 * width), Math.min(32, 0.45 * height)]
    const blockAbove = (drop: number) =>
      Path.roundedRect(
        new CGRect(centre.x - blockWidth / 2, centre.y - blockHeight / 2 - drop, blockWidth, blockHeight),
        4,
      )

    const old = 1 - segment(t, ...beats.dissolve)
    const fresh = segment(t, ...beats.replace)
    // Measured from the centre to each bracket: the gap beside the block shrinks from 16 to 8.
    const spread = blockWidth / 2 + mix(16, 8, quadratic.out(segment(t, ...beats.reconcile)))

    for (const facing of [1, -1] as const) {
      const middle = { x: centre.x - facing * spread, y: centre.y }
      context.stroke(bracket(middle, blockHeight + 14, facing, 7), inks.fg, roundLine(2))
    }
    if (old > 0) context.stroke(blockAbove(0), inks.muted.opacity(old), { lineWidth: 1.5, dash: [3, 2] })
    if (fresh > 0) {
      context.fill(blockAbove(8 * (1 - quadratic.out(fresh))), inks.fg.opacity(0.9 * fresh))
    }
  },
})
