/*
 * Derives a frame from t: the ball's x is worked out first and carries the speed lines with it,
 * while the goal line's flash and the wash of the end zone run on their own beats. The ball is
 * painted after the field, so it lies over the lines it crosses. The score bars start at 0.58,
 * just after the drive ends at 0.56.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'
import { drawBall, endZoneBar, yardLines } from './shapes'

const beats = {
  drawBack: [0, 0.2],
  letGo: [0.2, 0.3],
  drive: [0.2, 0.56],
  speedUp: [0.24, 0.34],
  slowDown: [0.52, 0.66],
  flash: [0.46, 0.66],
  wash: [0.5, 0.7],
  marks: 0.58,
} as const

/** The ball is driven over the goal line into the end zone, and six points are marked one after another. */
export const AmericanFootballTouchdownScene = boxScene({
  name: 'touchdown stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    context.stroke(yardLines(box, field), inks.fg.opacity(0.25))
    const endZone = Path.rect(box.rect(goalLine, 14, endLine - goalLine, 46))
    context.fill(endZone, colour.opacity(0.22 * segment(t, ...beats.wash)))
    const flash = pulse(t, ...beats.flash)
    context.fill(endZoneBar(box, goalLine, 4 + 3 * flash), inks.fg.opacity(0.8 + 0.2 * flash))
    context.fill(endZoneBar(box, endLine, 4), inks.fg.opacity(0.8))

    const drawnBack = 5 * cubic.out(segment(t, ...beats.drawBack)) * (1 - segment(t, ...beats.letGo))
    // 131 is the middle of the end zone, between 112 and 150.
    const x = mix(30, 131, cubic.in(segment(t, ...beats.drive))) - drawnBack
    // A product of two ramps: 0 up to 0.24, 1 from 0.34 to 0.52, and 0 again from 0.66. It sets
    // both the length and the opacity of the lines.
    const speed = segment(t, ...beats.speedUp) * (1 - segment(t, ...beats.slowDown))
    if (speed > 0) {
      for (const { y, behind, length } of speedLines) {
        const trail = line(box.point(x - behind, y), box.point(x - behind - length * speed, y))
        context.stroke(trail, colour.opacity(0.7 * speed), roundLine(1.5))
      }
    }
    drawBall(context, box.point(x, 37), box.length(18), colour)

    for (let mark = 0; mark < 6; mark += 1) {
      // Starts run from 0.58 to 0.83 in steps of 0.05; with 0.1 to rise, the last bar stands at
      // 0.93.
      const start = beats.marks + 0.05 * mark
      const height = 14 * cubic.out(segment(t, start, start + 0.1))
      context.fill(standingBar(box.point(72 + 14 * mark, 80), box.length(4), box.length(height)), colour)
    }
  },
})

const goalLine = 112
const endLine = 150
const field = { from: 8, to: endLine, lines: [14, 60], ticks: { from: 8, to: goalLine, count: 6, height: 6 } }

const speedLines = [
  { y: 37, behind: 12, length: 26 },
  { y: 32, behind: 14, length: 16 },
  { y: 42, behind: 14, length: 16 },
]
