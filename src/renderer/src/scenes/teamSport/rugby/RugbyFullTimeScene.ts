/*
 * Draws full time from the shared rugby shapes: the ball throbs first, then the posts slide in,
 * and join and swell start together at 0.7 when the slide ends.
 */
import { inks } from '../../kit/inks'
import { pulse } from '../../kit/motion'
import { boxScene } from '../teamScene'
import { drawBall, drawFinalPosts, drawGround } from './shapes'

const beats = { throb: [0, 0.2], slide: [0.2, 0.7], join: [0.7, 0.8], swell: [0.7, 0.88] } as const

/** Both sides' posts meet over the ball, and the leader's stand out. */
export const RugbyFullTimeScene = boxScene({
  name: 'full time stage',
  draw(context, box, t, presentation) {
    drawGround(context, box, 72)
    drawFinalPosts(context, box, t, beats, presentation)
    // At full throb the length goes from 10 to 12.
    const length = box.length(10 * (1 + 0.2 * pulse(t, ...beats.throb)))
    drawBall(context, box.point(80, 68.9), { length }, inks.fg)
  },
})
