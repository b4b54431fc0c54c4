/*
 * Draws the ground, then the posts of both sides, then the ball, so that the ball lies over them.
 * The beats are read only when draw is called, which is why they may stand below the scene.
 */
import { cubic, pulse, segment } from '../../kit/motion'
import { leaderOf, sideColours } from '../sideColours'
import { boxScene } from '../teamScene'
import { drawBall, drawFinalPosts, drawGround, ink } from './shapes'

/** Both sides' posts meet over the ball, and the leader's stand out. */
export const fullTimeScene = boxScene({
  name: 'full time stage',
  draw(context, box, t, presentation) {
    drawGround(context, box, 72)
    const posts = {
      slid: cubic.inOut(segment(t, ...beats.slide)),
      joined: cubic.out(segment(t, ...beats.join)),
      swell: pulse(t, ...beats.swell),
    }
    drawFinalPosts(context, box, posts, sideColours(presentation, leaderOf(presentation.entry), 0.4))
    // At length 10 the ball is 6.25 deep, so a centre at 68.9 rests it on the ground at 72.
    const length = box.length(10 * (1 + 0.2 * pulse(t, ...beats.throb)))
    drawBall(context, box.point(80, 68.9), { length }, ink)
  },
})

const beats = { throb: [0, 0.2], slide: [0.2, 0.7], join: [0.7, 0.8], swell: [0.7, 0.88] } as const
