/*
 * Draws field, ball, closing goal line and score bars from t, with goalLine, top and bottom fixing
 * the geometry they share. The ball first edges towards the field and is then driven the other
 * way. The goal line starts to close just before the drive ends, when its ease-out has the ball
 * practically in place.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { bracket, line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'
import { drawBall, yardLines } from './shapes'

const beats = {
  edge: [0, 0.2],
  letGo: [0.2, 0.3],
  drive: [0.2, 0.46],
  seal: [0.44, 0.62],
  flash: [0.58, 0.76],
} as const

/** The ball is driven back into its own end zone, which is shut behind it, and two points are marked. */
export const AmericanFootballSafetyScene = boxScene({
  name: 'safety stage',
  draw(context, box, t, presentation) {
    // The side of the moment is the defence, which scored. The ball is the other side's.
    const colour = scoringColour(presentation)
    context.stroke(yardLines(box, field), inks.fg.opacity(0.22))
    // 39 is halfway between top and bottom and also the ball's height, so it has to change with
    // them.
    const endZone = bracket(box.point(12, 39), box.length(bottom - top), 1, box.length(goalLine - 12))
    context.stroke(endZone, inks.fg.opacity(0.85), { lineWidth: 2.2, lineJoin: 'round' })

    const edge = 4 * cubic.out(segment(t, ...beats.edge)) * (1 - segment(t, ...beats.letGo))
    // 31 is the middle of the end zone from 12 to 50; a ball 18 long then spans 22 to 40 and stays
    // clear of the goal line.
    const x = mix(78, 31, cubic.out(segment(t, ...beats.drive))) + edge
    drawBall(context, box.point(x, 39), box.length(18), inks.fg)

    const sealed = cubic.in(segment(t, ...beats.seal))
    if (sealed > 0) {
      const width = 2.6 + 2 * pulse(t, ...beats.flash)
      for (const from of [top, bottom]) {
        const half = line(box.point(goalLine, from), box.point(goalLine, mix(from, 39, sealed)))
        context.stroke(half, colour, roundLine(width))
      }
    }

    for (const { at, start } of marks) {
      const height = 22 * cubic.out(segment(t, start, start + 0.12))
      context.fill(standingBar(box.point(at, 66), box.length(5), box.length(height)), colour)
    }
  },
})

const goalLine = 50
/**
 * field reads these while the module loads, so they have to be declared before it.
 */
const [top, bottom] = [16, 62]
const field = {
  from: goalLine,
  to: 150,
  lines: [top, bottom],
  ticks: { from: goalLine, to: 150, count: 5, height: 6 },
}

const marks = [
  { at: 72, start: 0.64 },
  { at: 84, start: 0.72 },
]
