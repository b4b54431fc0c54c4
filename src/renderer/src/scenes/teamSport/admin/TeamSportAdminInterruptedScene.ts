/*
 * Draws the playing area as two clipped halves that shift apart, then the crack between them and
 * the ball on top. The ball stops at 0.3, just as the halves start to move, and the recoil sets in
 * at 0.5, when they have reached their full shift.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import type { TeamSportFrame } from '../TeamSportFrames'

const beats = { run: [0, 0.3], snap: [0.3, 0.5], crack: [0.45, 0.6], recoil: [0.5, 0.65] } as const

/** The ball runs to the middle, where the playing area breaks in two. */
export const TeamSportAdminInterruptedScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'interrupted stage',
    inset: 14,
    draw(context, area, t, _, size) {
      const { minX, midX, minY, maxY, midY, width: length, height: depth } = area
      const snapped = cubic.in(segment(t, ...beats.snap))
      const recoil = 1.5 * pulse(t, ...beats.recoil)
      // At rest each half has moved 3 points across and 5 along y; the recoil adds to both for a
      // moment.
      const [dx, dy] = [3 * snapped + 0.5 * recoil, 5 * snapped + recoil]
      // The sign picks the half as well as its way: -1 makes the clip reach left from the middle
      // and moves that half left and up.
      for (const direction of [-1, 1]) {
        // A copy for each half keeps its clip and shift away from the other half, the crack and
        // the ball.
        const half = context.copy()
        // Clipped before it moves, so that both halves end at the line where they broke.
        half.clip(Path.rect(new CGRect(midX, 0, direction * size.width, size.height)))
        half.translateBy(direction * dx, direction * dy)
        drawArea(half, frame, area, 0.85, 1.5)
      }

      const cracked = segment(t, ...beats.crack)
      if (cracked > 0) {
        const crack = line(
          ...[0, 1, 2, 3, 4, 5].map((index) => ({
            x: midX + (index % 2 === 0 ? -2.5 : 2.5),
            y: mix(minY - 6, maxY + 6, index / 5),
          })),
        )
        // The wide stroke in the surface colour hides the lines along the break, so it has to come
        // before the thin crack.
        context.stroke(crack, inks.surface, roundLine(12 * cracked))
        context.stroke(crack, inks.fg.opacity(cracked), roundLine(2))
      }

      const run = cubic.out(segment(t, ...beats.run))
      // Taking off `dx` and `dy` moves the ball along with the left half, on which it lies.
      const ball = { x: mix(minX + 0.12 * length, midX - 0.14 * length, run) - dx, y: midY - dy }
      context.fill(circle(ball, Math.min(5, 0.1 * depth)), inks.fg)
    },
  })
