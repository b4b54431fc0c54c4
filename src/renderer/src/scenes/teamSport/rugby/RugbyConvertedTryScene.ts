/*
 * Draws a try and its conversion as one movement. The grounding helpers draw the dive and the mark
 * from the play settings, and from 0.45 on a kick takes over the ball. Ground, posts and mark are
 * painted before the ball, so it passes in front of them, and the crossbar flashes as the kick
 * ends.
 */
import { Flight } from '../../kit/Flight'
import { inks } from '../../kit/inks'
import { pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawDive, drawInGoal, drawMark, type Grounding, ground, lying } from './grounding'
import { drawBall, drawGround, hPosts } from './shapes'

const beats = { kick: [0.45, 0.8], flash: [0.8, 0.9], fade: [0.8, 0.9] } as const

/** A try at speed, and the ball goes on from where it was grounded, up between the posts. */
export const RugbyConvertedTryScene = boxScene({
  name: 'converted try stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    drawGround(context, box, ground)
    drawInGoal(context, box, 108)
    const posts = hPosts(box.point(134, ground), box.length(20), box.length(58), box.length(30))
    context.stroke(posts, inks.fg.opacity(0.8), roundLine(2))
    const flash = pulse(t, ...beats.flash)
    if (flash > 0) {
      // Lies on the crossbar of the posts: 30 above the ground and 10 to either side of 134.
      const bar = line(box.point(124, ground - 30), box.point(144, ground - 30))
      context.stroke(bar, colour.opacity(flash), roundLine(2 + 3 * flash))
    }
    drawMark(context, box, t, play, colour)

    const kicked = segment(t, ...beats.kick)
    // Dive and kick each draw the ball, so the return keeps it from appearing twice.
    if (kicked === 0) {
      drawDive(context, box, t, play, colour)
      return
    }
    // Starts at the play's own end point and lying height, so a change to play moves the kick with
    // it.
    const kick = new Flight(box.point(play.to, lying(play.ball)), box.point(127, -8), box.point(134, 18))
    const trail = colour.opacity(0.35 * (1 - segment(t, ...beats.fade)))
    context.stroke(kick.trail(0, kicked), trail, roundLine(1.6))
    // One turn and a quarter, which leaves it standing on end.
    const ball = { length: box.length(play.ball * (1 - 0.25 * kicked)), angle: 2.5 * Math.PI * kicked }
    drawBall(context, kick.point(kicked), ball, colour)
  },
})

/**
 * The ball's beats must be over before the kick starts at 0.45, or it would leave the ground
 * halfway through a movement. The mark may run on to 0.5.
 */
const play: Grounding = {
  from: 34,
  to: 116,
  lift: 9,
  ball: 20,
  mark: 24,
  pullBack: 3,
  beats: {
    pullBack: [0, 0.08],
    release: [0.08, 0.14],
    dive: [0.08, 0.34],
    press: [0.34, 0.42],
    level: [0.34, 0.42],
    mark: [0.38, 0.5],
  },
}
