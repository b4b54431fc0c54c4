/*
 * Derives a frame from t alone. One eased share, risen, places the ball on its flight, ends the
 * trail there, shrinks the ball and spins it, so these stay in step. The uprights are drawn first
 * and lie under the ball.
 */
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawBall, uprights } from './shapes'

const beats = { sink: [0, 0.2], rise: [0.2, 0.62], flash: [0.52, 0.76], fade: [0.62, 0.85] } as const

/** A long, high kick that comes down between tall uprights. */
export const AmericanFootballFieldGoalScene = boxScene({
  name: 'field goal stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    const flash = pulse(t, ...beats.flash)
    const style = { lineWidth: 2.2 + 1.6 * flash, lineCap: 'round' } as const
    context.stroke(uprights(box, posts), inks.fg.opacity(0.8 + 0.2 * flash), style)

    const flight = new Flight(box.point(26, 76), box.point(52, -28), box.point(116, 22))
    const risen = cubic.out(segment(t, ...beats.rise))
    const left = 1 - 0.75 * segment(t, ...beats.fade)
    context.stroke(flight.trail(0, risen), colour.opacity(0.7 * left), roundLine(1.6))

    const { x, y } = flight.point(risen)
    // The sink lowers the ball alone, not its flight, and is over at 0.2 when the rise begins.
    const ball = { x, y: y + box.length(2 * pulse(t, ...beats.sink)) }
    // One and a half turns: from -90 degrees, on its point, at risen 0 to 450 degrees at 1, on its
    // point again.
    drawBall(context, ball, box.length(mix(16, 9, risen)), colour, Math.PI * (3 * risen - 0.5))
  },
})

const posts = { x: 116, foot: 84, crossbar: 56, top: 2, halfWidth: 13 }
