import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawBall, hPosts } from './shapes'

const beats = { crouch: [0, 0.2], rise: [0.2, 0.55], ticks: 0.55 } as const

/** The ball rises between the posts, and three marks light up one by one. No kick is shown: it may be either kind. */
export const RugbyThreePointsScene = boxScene({
  name: 'three points stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    context.stroke(line(box.point(40, 74), box.point(120, 74)), inks.fg.opacity(0.4), 1.2)
    const posts = hPosts(box.point(80, 74), box.length(30), box.length(68), box.length(28))
    context.stroke(posts, inks.fg.opacity(0.85), roundLine(2.2))

    // Clear of the posts, which they would otherwise merge with.
    for (const [index, x] of [72, 80, 88].entries()) {
      const start = beats.ticks + 0.1 * index
      const lit = segment(t, start, start + 0.04)
      const stretch = pulse(t, start, start + 0.1)
      const tick = line(box.point(x, 19), box.point(x, 10 - 3 * stretch))
      context.stroke(tick, inks.fg.opacity(0.22), roundLine(2))
      if (lit > 0) context.stroke(tick, colour.opacity(lit), roundLine(3.4 + 1.2 * stretch))
    }

    const risen = cubic.out(segment(t, ...beats.rise))
    const crouched = pulse(t, ...beats.crouch)
    const centre = box.point(80, mix(66, 32, risen) + 1.5 * crouched)
    const [length, angle] = [box.length(mix(9, 14, risen)), -Math.PI / 2]
    drawBall(context, centre, { length, angle, sx: 1 + 0.1 * crouched, sy: 1 - 0.1 * crouched }, colour)
  },
})
