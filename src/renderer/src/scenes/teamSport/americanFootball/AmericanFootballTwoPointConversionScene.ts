/*
 * Derives a frame from t, with the share run covering a path in two parts: slanting from start to
 * corner, then level to end. The same level flag chooses the part, the trail's corner and the
 * heading, so all three switch together at cut. The marks fill on their own stretches, the first
 * beginning while the ball is still running.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawBall } from './shapes'

const beats = { jink: [0, 0.2], run: [0.2, 0.55] } as const

/** The ball cuts in and runs through the gap between two marks, which fill one after the other. */
export const AmericanFootballTwoPointConversionScene = boxScene({
  name: 'two point conversion stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    for (const y of [13, 68]) context.stroke(line(box.point(14, y), box.point(150, y)), inks.fg.opacity(0.22))

    const [start, corner, end] = [box.point(22, 16), box.point(80, 40.5), box.point(142, 40.5)]
    const run = cubic.inOut(segment(t, ...beats.run))
    const level = run >= cut
    // Each part is stretched to its own 0 to 1: run 0.225 is halfway to the corner, run 0.725
    // halfway from the corner to the end.
    const { x, y } = level ? mix(corner, end, (run - cut) / (1 - cut)) : mix(start, corner, run / cut)
    if (run > 0) {
      const way = line(start, ...(level ? [corner] : []), { x, y })
      context.stroke(way, colour.opacity(0.55), roundLine(1.6))
    }

    for (const { top, begin } of marks) {
      const mark = Path.roundedRect(box.rect(100, top, 30, 7), box.length(2))
      const filled = segment(t, begin, begin + 0.14)
      const flash = pulse(t, begin + 0.06, begin + 0.24)
      context.fill(mark, colour.opacity(filled))
      context.stroke(mark, filled > 0.5 ? colour : inks.fg.opacity(0.7), 1.4 + 1.6 * flash)
    }

    const jink = box.length(4 * pulse(t, ...beats.jink))
    const heading = level ? 0 : Math.atan2(corner.y - start.y, corner.x - start.x)
    drawBall(context, { x: x + jink, y: y - 0.6 * jink }, box.length(16), colour, heading)
  },
})

/** The share of the run after which the ball turns level. */
const cut = 0.45

/**
 * The marks are 7 high, so the gap runs from 27 to 54; its middle, 40.5, is the height at which
 * the ball runs through.
 */
const marks = [
  { top: 20, begin: 0.5 },
  { top: 54, begin: 0.6 },
]
