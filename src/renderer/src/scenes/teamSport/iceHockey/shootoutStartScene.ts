/*
 * Draws one frame of a goal being built, in the units of the box: ice line and crease, then the
 * left and the right post, and last the crossbar. The bar sets out at 0.55, before the right post
 * is done at 0.62, and grows from both posts toward the middle.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { arrival } from '../arrival'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'

const beats = { glint: [0, 0.2], left: [0.18, 0.5], right: [0.3, 0.62], bar: [0.55, 0.75] } as const

/** Two posts rise from their marks on the ice, one after the other, and a bar makes them the goal that waits. */
export const shootoutStartScene = boxScene({
  name: 'shootout start stage',
  draw(context, box, t) {
    context.stroke(line(box.point(10, ice), box.point(150, ice)), inks.fg.opacity(0.4), 1.2)
    const crease = Path.ellipseIn(box.rect(left - 6, ice - 9, right - left + 12, 18)).trimmedPath(0, 0.5)
    context.stroke(crease, inks.fg.opacity(0.4 + 0.5 * pulse(t, ...beats.glint)), 1.4)

    for (const [x, [start, end]] of [
      [left, beats.left],
      [right, beats.right],
    ] as const) {
      const post = standingBar(
        box.point(x, ice),
        box.length(5),
        box.length(tall * arrival(t, start, end, 0.12)),
      )
      context.fill(post, inks.fg)
    }
    // Half the distance is 30, and the extra 1 makes each half 31 long, so the two overlap in the
    // middle and leave no seam.
    const reach = ((right - left) / 2 + 1) * cubic.out(segment(t, ...beats.bar))
    if (reach === 0) return
    for (const [post, inward] of [
      [left, 1],
      [right, -1],
    ] as const) {
      // Half the bar's thickness of 5 is added, so its upper edge lies level with the tops of the
      // posts, at 22.
      const y = ice - tall + 2.5
      context.stroke(
        line(box.point(post, y), box.point(post + inward * reach, y)),
        inks.fg,
        roundLine(box.length(5)),
      )
    }
  },
})

/** In units of the sheet. */
const [left, right, ice, tall] = [50, 110, 66, 44]
