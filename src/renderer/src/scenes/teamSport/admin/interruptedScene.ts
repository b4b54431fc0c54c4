/*
 * Breaks the playing area into two halves that shift apart along a crack, with the ball resting on
 * the left one. Positions of ball and crack are worked out first, because the lines of both halves
 * are clipped to stay clear of them. The ball and the crack are then drawn on the unclipped
 * context.
 */
import { CGRect } from '../../kit/CGRect'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { clearOf } from '../clearOf'
import { TeamSportFrames } from '../TeamSportFrames'
import { ink, signScene } from './signScene'

/** The ball runs to the middle, where the playing area breaks in two. */
export const interruptedScene = signScene({
  name: 'interrupted stage',
  inset: 14,
  draw(context, { frame, area, size }, t) {
    const { minX, midX, minY, maxY, midY, width: length, height: depth } = area
    const snapped = cubic.in(segment(t, ...beats.snap))
    const recoil = 1.5 * pulse(t, ...beats.recoil)
    const [dx, dy] = [3 * snapped + 0.5 * recoil, 5 * snapped + recoil]

    const run = cubic.out(segment(t, ...beats.run))
    // With `minX` at 20 and a length of 120 the ball runs from 34.4 to 63.2. `dx` and `dy` then
    // carry it along with the left half.
    const ball = { x: mix(minX + 0.12 * length, midX - 0.14 * length, run) - dx, y: midY - dy }
    const radius = Math.min(5, 0.1 * depth)
    // Six points, 2.5 to either side of the middle in turn, lead from 6 above the area to 6 below
    // it.
    const crack = line(
      ...[0, 1, 2, 3, 4, 5].map((index) => ({
        x: midX + (index % 2 === 0 ? -2.5 : 2.5),
        y: mix(minY - 6, maxY + 6, index / 5),
      })),
    )
    const cracked = segment(t, ...beats.crack)

    const outline = TeamSportFrames.outline(frame, area)
    for (const direction of [-1, 1]) {
      // Leaves 2 points free round the ball. This clip is also set before the shift, as the ball's
      // place already includes it.
      const part = clearOf(context, circle(ball, radius + 2))
      // Inverted, so the lines are kept outside the band, which widens to 12 points as the crack
      // opens.
      if (cracked > 0) part.clip(crack.strokedPath(roundLine(12 * cracked)), {}, { inverse: true })
      // Clipped before it moves, so that both halves end at the line where they broke.
      part.clip(Path.rect(new CGRect(midX, 0, direction * size.width, size.height)))
      part.translateBy(direction * dx, direction * dy)
      part.stroke(outline, ink.opacity(0.85), 1.5)
    }
    context.fill(circle(ball, radius), ink)
    if (cracked > 0) context.stroke(crack, ink.opacity(cracked), roundLine(2))
  },
})

const beats = { run: [0, 0.3], snap: [0.3, 0.5], crack: [0.45, 0.6], recoil: [0.5, 0.65] } as const
