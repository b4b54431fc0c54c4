/*
 * Sends a ball from the lower left to the right edge, past a ring that narrows beside its line.
 * The ring is placed from the line of the shot rather than from the box, so the miss holds for
 * both exits the seed can pick. The ball and the ring run on beats of their own that overlap.
 */
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { circle, line } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { choice, moved } from './flight'
import { drawBall, drawSpot, drawTrace } from './marks'

const beats = { contract: [0.25, 0.6], release: [0.3, 0.85] } as const
const ballRadius = 3.4

/** A target ring narrows, and the ball goes past it on the outside. */
export const FootballPenaltyMissedScene = stageScene({
  name: 'penalty missed stage',
  draw(context, { width, height }, t, { seed }) {
    const spot = { x: 0.18 * width, y: height - Math.max(8, 0.12 * height) }
    const exit = { x: width - 8, y: choice(seed) === 1 ? 10 : 0.3 * height }
    const [dx, dy] = [exit.x - spot.x, exit.y - spot.y]
    // At least 1, so that a spot and exit that coincide don't divide by zero.
    const distance = Math.max(1, Math.hypot(dx, dy))
    const short = Math.min(width, height)
    const [open, narrow] = [0.28 * short, 0.15 * short]
    // Even the ball's edge stays clear of the narrowed ring.
    const clearance = narrow + ballRadius + 4
    // The shot's direction given a quarter turn, one unit long, so `clearance` is the true
    // distance from the line. With a shorter side of 80 it is 12 + 3.4 + 4 = 19.4.
    const besideShot = { dx: dy / distance, dy: -dx / distance }
    const target = moved(mix(spot, exit, 0.45), besideShot, clearance)

    const release = quadratic.in(segment(t, ...beats.release))
    const ball = mix(spot, exit, release)
    const ring = mix(open, narrow, quadratic.inOut(segment(t, ...beats.contract)))

    drawSpot(context, spot)
    context.stroke(circle(target, ring), inks.fg, 1.5)
    context.fill(circle(target, 1.5), inks.fg.opacity(0.8))
    if (release > 0) drawTrace(context, line(spot, ball))
    drawBall(context, ball, ballRadius)
  },
})
