/*
 * Slides two open-sided halves together from left and right, lets them press briefly past the
 * middle, and draws a line under the plaque. The plaque itself stands still at full opacity from
 * the first frame.
 */
import { inks } from '../../kit/inks'
import { pulse, quadratic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { drawPlaque, pitchIn } from './pieces'

const beats = { close: [0.05, 0.6], lock: [0.6, 0.8], underline: [0.62, 0.85] } as const

/** The two halves of the pitch close round the score and lock, and a line is drawn under it. */
export const FootballFullTimeScene = stageScene({
  name: 'phases stage',
  draw(context, size, t, presentation) {
    const { minX, maxX, minY, maxY, midX, midY, width, height } = pitchIn(size)

    const close = quadratic.inOut(segment(t, ...beats.close))
    // The pulse begins once the halves have met, so it takes `apart` below zero and pushes them
    // over each other.
    const apart = 0.35 * width * (1 - close) - 3 * pulse(t, ...beats.lock)
    const underline = quadratic.inOut(segment(t, ...beats.underline))

    for (const [end, shift] of [
      [minX, -apart],
      [maxX, apart],
    ] as const) {
      const [open, back] = [midX + shift, end + shift]
      // Drawn from open end to open end and not closed, so no line crosses the score at the
      // middle.
      const half = line(
        { x: open, y: minY },
        { x: back, y: minY },
        { x: back, y: maxY },
        { x: open, y: maxY },
      )
      context.stroke(half, inks.fg.opacity(0.9), roundLine(1.8))
    }
    const score = { x: midX, y: midY - 3 }
    const block = { width: Math.min(16, 0.14 * width), height: Math.min(22, 0.34 * height) }
    drawPlaque(context, presentation, score, block)
    if (underline > 0) {
      // The 4 is half the gap between the plaque's blocks, so the full line ends level with their
      // outer edges.
      const reach = (block.width + 4) * underline
      const y = score.y + block.height / 2 + 6
      context.stroke(line({ x: midX - reach, y }, { x: midX + reach, y }), inks.fg, roundLine(2.5))
    }
  },
})
