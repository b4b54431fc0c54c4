import type { DrawingSheet } from '../../kit/DrawingSheet'
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { boxScene } from '../teamScene'
import { drawBall, yardLines } from './shapes'

const beats = {
  squeeze: [0, 0.24],
  strike: [0.18, 0.34],
  fly: [0.22, 0.72],
  land: [0.66, 0.76],
  fade: [0.72, 0.9],
} as const

/** The ball is struck off its tee and flies to the far end, where it lies flat. */
export const AmericanFootballKickoffScene = boxScene({
  name: 'kickoff stage',
  draw(context, box, t) {
    context.stroke(yardLines(box, field), inks.fg.opacity(0.3))
    context.fill(tee(box, 12 - 2 * pulse(t, ...beats.squeeze), 6), inks.fg.opacity(0.8))
    const burst = pulse(t, ...beats.strike)
    for (const angle of [-2.6, -2.9, 2.9]) {
      const at = (radius: number) => box.point(28 + radius * Math.cos(angle), 66 + radius * Math.sin(angle))
      context.stroke(line(at(8), at(15)), inks.fg.opacity(burst), roundLine(1.8))
    }

    const flight = new Flight(box.point(28, 59), box.point(78, -24), box.point(136, 68))
    const flown = cubic.out(segment(t, ...beats.fly))
    const left = 1 - 0.75 * segment(t, ...beats.fade)
    context.stroke(flight.trail(0, flown), inks.fg.opacity(0.55 * left), { ...roundLine(1.4), dash: [3, 3] })

    // Two whole turns from standing on its point, then the quarter back to lying flat.
    const quarters = 8 * flown - 1 - segment(t, ...beats.land)
    drawBall(context, flight.point(flown), box.length(18), inks.fg, (quarters * Math.PI) / 2)
  },
})

const field = { from: 8, to: 152, lines: [74], ticks: { from: 8, to: 152, count: 7, height: 5 } }

/** Wider at its foot than where the ball stands. */
function tee(box: DrawingSheet, width: number, height: number): Path {
  const [foot, top] = [width / 2, 0.22 * width]
  return Path.build((path) => {
    path.addLines([
      box.point(28 - foot, 74),
      box.point(28 - top, 74 - height),
      box.point(28 + top, 74 - height),
      box.point(28 + foot, 74),
    ])
    path.closeSubpath()
  })
}
