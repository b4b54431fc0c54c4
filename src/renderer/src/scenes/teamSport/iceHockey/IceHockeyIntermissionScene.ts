/*
 * Draws one frame of the intermission: the boards as a faint outline, the centre circle, and four
 * bright corner pieces on a rectangle that shrinks toward the middle. The value `folded` drives
 * both the dimming of the outline and the inset of the corners, so the two stay in step.
 */
import type { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle } from '../../kit/shapes'
import { areaScene } from '../areaScene'
import { TeamSportFrames } from '../TeamSportFrames'

const beats = { glint: [0, 0.22], fold: [0.2, 0.55], breathe: [0.6, 0.95] } as const

/** The corners of the rink fold in toward centre ice, and breathe. */
export const IceHockeyIntermissionScene = areaScene('rink', {
  name: 'intermission stage',
  draw(context, rink, t) {
    const { midX: x, midY: y, width: length, height: depth } = rink
    // The breathing takes up to 0.16 off the finished fold, so the corners open a little and close
    // again.
    const folded = cubic.out(segment(t, ...beats.fold)) - 0.16 * pulse(t, ...beats.breathe)
    context.stroke(TeamSportFrames.boundary('rink', rink), inks.fg.opacity(0.4 - 0.2 * folded), 1.2)
    context.stroke(circle({ x, y }, 0.16 * depth), inks.fg.opacity(0.45), 1.2)

    const inner = rink.insetBy(0.2 * length * folded, 0.16 * depth * folded)
    const glint = pulse(t, ...beats.glint)
    context.stroke(
      rinkCorners(inner, 0.3 * depth, 0.12 * length),
      inks.fg.opacity(0.9),
      roundLine(2.4 + 1.6 * glint),
    )
  },
})

/** The four corners of the boards alone, each with a straight arm either way. At the ends they keep apart. */
function rinkCorners(boards: CGRect, radius: number, arm: number): Path {
  // Each end arm stops at least 4 short of the middle, which keeps two facing arms 8 apart. With a
  // height of 50 and a radius of 15 the limit is 25 - 15 - 4 = 6; on lower boards it sinks to 0
  // and only the curve is left.
  const endArm = Math.max(0, Math.min(arm, boards.height / 2 - radius - 4))
  return Path.build((path) => {
    for (const [x, right] of [
      [boards.minX, 1],
      [boards.maxX, -1],
    ] as const) {
      for (const [y, down] of [
        [boards.minY, 1],
        [boards.maxY, -1],
      ] as const) {
        path.move({ x, y: y + down * (radius + endArm) })
        path.addLine({ x, y: y + down * radius })
        // The sharp corner itself is the control point, so the curve meets both arms without a
        // kink.
        path.addQuadCurve({ x: x + right * radius, y }, { x, y })
        path.addLine({ x: x + right * (radius + arm), y })
      }
    }
  })
}
