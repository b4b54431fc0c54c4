/*
 * Works out a whole frame from t and keeps nothing between calls, so frames can be drawn in any
 * order. The uprights, the crossbar's highlight and the ball's target all take their places from
 * posts. The beats overlap, so the crossbar lights up before the ball has stopped.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'
import { drawBall, uprights } from './shapes'

const beats = {
  dip: [0, 0.2],
  kick: [0.2, 0.5],
  tick: [0.42, 0.6],
  fade: [0.55, 0.8],
  mark: [0.55, 0.7],
} as const

/** A short, flat kick between small uprights, and one point is marked. */
export const AmericanFootballExtraPointScene = boxScene({
  name: 'extra point stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    context.stroke(line(box.point(14, posts.foot), box.point(150, posts.foot)), inks.fg.opacity(0.25))
    context.stroke(uprights(box, posts), inks.fg.opacity(0.85), { lineWidth: 2.2, lineCap: 'round' })
    const tick = pulse(t, ...beats.tick)
    const reach = posts.halfWidth + 2
    const crossbar = line(
      box.point(posts.x - reach, posts.crossbar),
      box.point(posts.x + reach, posts.crossbar),
    )
    context.stroke(crossbar, colour.opacity(tick), roundLine(2.2 + 2 * tick))

    const kick = cubic.out(segment(t, ...beats.kick))
    // The dip is over at 0.2, just as the kick begins, so the ball leaves from the undipped point
    // and the trail's start stays put.
    const start = box.point(40, 64 + 2 * pulse(t, ...beats.dip))
    const ball = mix(start, box.point(posts.x, 36), kick)
    if (kick > 0) {
      const left = 1 - 0.7 * segment(t, ...beats.fade)
      context.stroke(line(start, ball), colour.opacity(0.6 * left), { ...roundLine(1.5), dash: [3, 3] })
    }
    // From standing on its point to nearly level, shrinking from 16 to 10 units as if moving away.
    drawBall(context, ball, box.length(mix(16, 10, kick)), colour, mix(-Math.PI / 2, -0.4, kick))

    const height = 24 * cubic.out(segment(t, ...beats.mark))
    context.fill(standingBar(box.point(136, posts.foot), box.length(5), box.length(height)), colour)
  },
})

const posts = { x: 104, foot: 74, crossbar: 50, top: 26, halfWidth: 12 }
