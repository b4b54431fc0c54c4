/*
 * Draws a try in the scoring side's colour over faint posts and the in-goal area. The play
 * settings feed the mark, the trail and the dive alike, so the three keep to the same path and
 * timing. The ball comes last, on top of its trail.
 */
import { inks } from '../../kit/inks'
import { segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { diveOf, drawDive, drawInGoal, drawMark, type Grounding, ground } from './grounding'
import { drawGround, hPosts } from './shapes'

const beats = { speedUp: [0.22, 0.3], slowDown: [0.55, 0.7] } as const

/** The ball is carried over the try line and pressed to the ground. */
export const RugbyTryScene = boxScene({
  name: 'try stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    drawGround(context, box, ground)
    drawInGoal(context, box, 104)
    const posts = hPosts(box.point(146, ground), box.length(10), box.length(40), box.length(20))
    context.stroke(posts, inks.fg.opacity(0.25), roundLine(1.2))
    drawMark(context, box, t, play, colour)

    const carried = segment(t, ...play.beats.dive)
    // Rises from 0.22 to 0.3, holds at 1 and falls from 0.55 to 0.7; at 0.625 it is 0.5, which
    // gives the trail a strength of 0.2.
    const speed = segment(t, ...beats.speedUp) * (1 - segment(t, ...beats.slowDown))
    if (carried > 0.05 && speed > 0) {
      const trail = diveOf(box, play).trail(carried - 0.55, carried)
      context.stroke(trail, colour.opacity(0.4 * speed), roundLine(1.6))
    }
    drawDive(context, box, t, play, colour)
  },
})

/**
 * The press starts at 0.55, just when the dive ends, and the mark follows at 0.6.
 */
const play: Grounding = {
  from: 40,
  to: 122,
  lift: 10,
  ball: 24,
  mark: 30,
  pullBack: 4,
  beats: {
    pullBack: [0, 0.2],
    release: [0.2, 0.3],
    dive: [0.2, 0.55],
    press: [0.55, 0.62],
    level: [0.55, 0.65],
    mark: [0.6, 0.8],
  },
}
