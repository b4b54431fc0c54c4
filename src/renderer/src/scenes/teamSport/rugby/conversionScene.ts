/*
 * Draws a ball on a tee at the left, flies it two full turns along a curve and leaves it upright
 * between the posts on the right. All motion follows from t through the beats. The lean ends as
 * the flight begins, and the flight ends as the trail's fade and the posts' stretch begin. Later
 * strokes cover earlier ones, so the ball comes last.
 */
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawBall, drawGround, goalPosts } from './shapes'

const beats = { lean: [0, 0.2], flight: [0.2, 0.75], fade: [0.75, 0.95], tick: [0.75, 0.85] } as const

/** The ball leaves its tee and turns over the bar until it stands between the posts. */
export const conversionScene = boxScene({
  name: 'conversion stage',
  draw(context, box, t, presentation) {
    const colour = sideColour(presentation, presentation.entry.side)
    drawGround(context, box, 72)
    const height = 64 + 3 * pulse(t, ...beats.tick)
    const posts = goalPosts(box.point(128, 72), box.length(24), box.length(height), box.length(36))
    context.stroke(posts, inks.fg.opacity(0.85), roundLine(2.2))
    const tee = line(box.point(28.5, 72), box.point(26, 66), box.point(38, 66), box.point(35.5, 72))
    tee.closeSubpath()
    context.stroke(tee, inks.fg.opacity(0.8), { lineWidth: 1.6, lineJoin: 'round' })

    const flown = segment(t, ...beats.flight)
    const flight = new Flight(box.point(32, 53), box.point(84, -4), box.point(128, 22))
    const left = 1 - 0.5 * segment(t, ...beats.fade)
    context.stroke(flight.trail(0, flown), colour.opacity(0.5 * left), roundLine(2.2))

    // The lean reaches 10 degrees backward before the flight and dies away as the ball flies.
    const lean = (-Math.PI / 18) * cubic.out(segment(t, ...beats.lean)) * (1 - flown)
    const { x, y } = flight.point(flown)
    // Minus a quarter turn stands the ball on end, and 4 * flown adds two full turns, so it also
    // ends upright.
    const ball = { length: box.length(22 * (1 - 0.3 * flown)), angle: lean + Math.PI * (4 * flown - 0.5) }
    drawBall(context, { x: x + box.length(11 * Math.sin(lean)), y }, ball, colour)
  },
})
