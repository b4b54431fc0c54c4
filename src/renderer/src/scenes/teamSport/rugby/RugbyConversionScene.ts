/*
 * Draws a rugby conversion in the colour of the scoring side. Ground, posts and tee are there
 * throughout, while the ball leans back, flies and fades. Its place, size and angle all follow
 * from the share of the flight flown, and drawing stops early once that share is 1.
 */
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawBall, drawGround, hPosts } from './shapes'

const beats = { lean: [0, 0.2], flight: [0.2, 0.75], fade: [0.68, 0.75], tick: [0.75, 0.85] } as const

/** The ball turns from its tee over the bar and is gone. */
export const RugbyConversionScene = boxScene({
  name: 'conversion stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    drawGround(context, box, 72)
    const height = 64 + 3 * pulse(t, ...beats.tick)
    const posts = hPosts(box.point(128, 72), box.length(24), box.length(height), box.length(36))
    context.stroke(posts, inks.fg.opacity(0.85), roundLine(2.2))
    const kickingTee = line(box.point(28.5, 72), box.point(26, 66), box.point(38, 66), box.point(35.5, 72))
    kickingTee.closeSubpath()
    context.stroke(kickingTee, inks.fg.opacity(0.8), { lineWidth: 1.6, lineJoin: 'round' })

    const flown = segment(t, ...beats.flight)
    // Flight and fade both end at 0.75, so the ball is already invisible when it is dropped, and
    // the posts' short stretch begins.
    if (flown === 1) return
    const lean = (-Math.PI / 18) * cubic.out(segment(t, ...beats.lean))
    const flight = new Flight(box.point(32, 53), box.point(84, -4), box.point(130, 24))
    const left = 1 - segment(t, ...beats.fade)
    context.stroke(flight.trail(flown - 0.5, flown), colour.opacity(0.35 * left), roundLine(1.6))

    // The ball leans about its foot, 11 below its centre: at the full 10 degrees the centre moves
    // about 1.9 to the left.
    const centre = flown === 0 ? box.point(32 + 11 * Math.sin(lean), 53) : flight.point(flown)
    // It starts upright at -0.5 of a half turn, makes two full turns and shrinks from 22 to 15.4.
    const ball = { length: box.length(22 * (1 - 0.3 * flown)), angle: lean + Math.PI * (4 * flown - 0.5) }
    const fading = context.copy()
    fading.opacity = left
    drawBall(fading, centre, ball, colour)
  },
})
