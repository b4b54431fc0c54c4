/*
 * Opens the rails and rolls the ball out of the middle, its spoke turning with the distance. The
 * ball's place is worked out before the playing area is stroked, since the lines leave a gap of 2
 * points round it.
 */
import { Theme } from '../../../../../core/theme/Theme'
import { color } from '../../kit/Color'
import { cubic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { clearOf } from '../clearOf'
import { TeamSportFrames } from '../TeamSportFrames'
import { rails } from './rails'
import { ink, signScene } from './signScene'

/** The rails let go of the playing area, and the ball rolls on. */
export const resumedScene = signScene({
  name: 'resumed stage',
  inset: 18,
  draw(context, { frame, area, size }, t) {
    const released = cubic.out(segment(t, ...beats.release))
    // `1 - released` takes the rails from the area's ends back to the stage's edges.
    context.fill(rails(area, size, 1 - released), ink.opacity(0.85))

    const radius = Math.min(5.5, 0.12 * area.height)
    const rolled = 0.28 * area.width * cubic.out(segment(t, ...beats.roll))
    const ball = { x: area.midX + rolled, y: area.midY }
    const lines = clearOf(context, circle(ball, radius + 2))
    lines.stroke(TeamSportFrames.outline(frame, area), ink.opacity(0.8), 1.5)
    context.fill(circle(ball, radius), ink)
    // On an area of 100 × 50 the radius is 5.5 and the ball rolls 28 points, which turns it by 5.1
    // radians, about four fifths of a full turn.
    const turn = rolled / Math.max(radius, 1)
    // Short enough to leave the ball's edge whole.
    const reach = 0.55 * radius
    const spoke = { x: ball.x + reach * Math.cos(turn), y: ball.y + reach * Math.sin(turn) }
    // In the surface colour, so that it stands out from the ball it lies on.
    context.stroke(line(ball, spoke), color(Theme.surface), roundLine(1.5))
  },
})

const beats = { release: [0.12, 0.45], roll: [0.3, 0.95] } as const
