/*
 * Draws the first delivery from above. One sum gives the ball's way along the pitch, and one
 * height value drives its size and its shadow, which is how a flat view shows a throw. Pitch,
 * bounce mark, shadow and ball are painted in that order.
 */
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import type { SceneContext } from '../../kit/SceneContext'
import { circle, line } from '../../kit/shapes'
import { boxScene } from '../teamScene'
import { drawBall } from './shapes'

/**
 * The delivery ends at 0.55, where mark, hop and rest all begin.
 */
const beats = {
  runUp: [0, 0.3],
  release: [0.2, 0.3],
  delivery: [0.3, 0.55],
  mark: [0.55, 0.62],
  hop: [0.55, 0.7],
  rest: [0.55, 0.8],
} as const

/** The first delivery runs down the pitch, seen from above, and bounces before the far stumps. */
export const CricketFirstBallScene = boxScene({
  name: 'first ball stage',
  draw(context, box, t) {
    // The parts add up: 20 at the release, 104 at the bounce, 127 at rest, short of the stumps at
    // 140.
    const x =
      6 +
      14 * cubic.out(segment(t, ...beats.runUp)) +
      84 * cubic.in(segment(t, ...beats.delivery)) +
      23 * cubic.out(segment(t, ...beats.rest))
    // Up to 1 by the release, then back to 0 exactly as the ball reaches the ground.
    const thrown = cubic.out(segment(t, ...beats.release)) * (1 - cubic.in(segment(t, ...beats.delivery)))
    const height = 0.8 * thrown + 0.3 * pulse(t, ...beats.hop)
    drawPitch(context, box)

    const bounced = cubic.out(segment(t, ...beats.mark))
    // The 104 must match the sum in x at the end of the delivery, or the mark misses the bounce.
    if (bounced > 0) context.stroke(cross(box, 104, 43, 4 * bounced), inks.fg.opacity(0.9), roundLine(1.8))
    // At a height of 0.8 the shadow lies 2.4 right and 4.8 down; at 0 it is under the ball and
    // invisible.
    const shadow = circle(box.point(x + 3 * height, 43 + 6 * height), box.length(4.2))
    context.fill(shadow, inks.fg.opacity(0.22 * height))
    // It looks larger the higher it is.
    drawBall(context, box.point(x, 43), box.length(5.4 * (1 + 0.45 * height)))
  },
})

/** The strip with its creases and the stumps at both ends. */
function drawPitch(context: SceneContext, box: DrawingSheet): void {
  context.stroke(Path.roundedRect(box.rect(26, 27, 122, 32), box.length(3.5)), inks.fg.opacity(0.5), 1.5)
  for (const x of [44, 130]) context.stroke(line(box.point(x, 27), box.point(x, 59)), inks.fg.opacity(0.2))
  // The stumps are spaced about 43, the line the ball runs on.
  for (const x of [34, 140]) {
    for (const y of [34.5, 43, 51.5]) {
      context.fill(circle(box.point(x, y), box.length(2.7)), inks.fg.opacity(0.85))
    }
  }
}

function cross(box: DrawingSheet, x: number, y: number, arm: number): Path {
  // Each arm is slanted, so an arm of 4 reaches 2.83 across and 2.83 down.
  const reach = arm * Math.SQRT1_2
  return Path.build((path) => {
    path.addLines([box.point(x - reach, y - reach), box.point(x + reach, y + reach)])
    path.addLines([box.point(x - reach, y + reach), box.point(x + reach, y - reach)])
  })
}
