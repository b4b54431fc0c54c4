/*
 * A faint court whose end line at maxX flashes, after which two filled bands grow outward from
 * that end, the upper one first. Each frame is worked out from `t` and `beats` alone, so nothing
 * is carried over between calls.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { line } from '../../kit/shapes'
import { areaScene, drawArea } from '../areaScene'
import { handballSurface } from '../frameLines'

const beats = { glint: [0, 0.2], first: [0.25, 0.4], second: [0.5, 0.65] } as const

/** Two short halves more: two bands that snap out beyond the end of the court, one after the other. */
export const HandballExtraTimeStartScene = areaScene('handballCourt', {
  name: 'extra time start stage',
  inset: 10,
  room: 0.82,
  draw(context, court, t) {
    drawArea(context, 'handballCourt', court, 0.45, 1.2)
    const { maxX: x, minY, midY, maxY } = handballSurface(court)
    const glint = pulse(t, ...beats.glint)
    if (glint > 0) {
      context.stroke(line({ x, y: minY }, { x, y: maxY }), inks.fg.opacity(0.9 * glint), 1.2 + 1.6 * glint)
    }

    const height = 0.45 * court.height
    const gap = 0.03 * court.height
    // With a court 100 high and midY at 50, the bands span 2 to 47 and 53 to 98, leaving a gap of
    // 6.
    for (const [y, [start, end]] of [
      [midY - gap - height, beats.first],
      [midY + gap, beats.second],
    ] as const) {
      const width = 0.1 * court.width * snap(t, start, end)
      if (width > 0.2) {
        context.fill(
          Path.roundedRect(new CGRect(court.maxX + 3, y, width, height), 0.5),
          inks.fg.opacity(0.92),
        )
      }
    }
  },
})

/** Out to 1, with a little overshoot at the end. */
function snap(t: number, start: number, end: number): number {
  // The bump starts 60% into the beat and outlasts it by 0.08: for the first band, 0.34 to 0.48.
  return cubic.out(segment(t, start, end)) + 0.15 * pulse(t, start + 0.6 * (end - start), end + 0.08)
}
