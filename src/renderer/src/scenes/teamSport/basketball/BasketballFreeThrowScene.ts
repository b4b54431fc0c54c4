/*
 * Draws ball, hoop and one score bar from t; the ball rises a little and drops, and the bar grows
 * once the compress beat is over.
 */
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { scoringColour } from '../../kit/sideColour'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'
import { drawHoop } from './shapes'

const beats = { lift: [0, 0.2], drop: [0.2, 0.55], compress: [0.42, 0.62], mark: [0.62, 0.82] } as const

/** The ball drops straight through the hoop, and one point is marked. */
export const BasketballFreeThrowScene = boxScene({
  name: 'free throw stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    const lifted = 10 - 4 * cubic.out(segment(t, ...beats.lift))
    // A smaller y is higher: the lift goes from 10 to 6 and is over at 0.2, when the drop to 66
    // begins.
    const ball = box.point(110, mix(lifted, 66, cubic.in(segment(t, ...beats.drop))))
    drawHoop(context, box, ball, colour, { compress: pulse(t, ...beats.compress) })

    const height = 16 * cubic.out(segment(t, ...beats.mark))
    context.fill(standingBar(box.point(80, 40), box.length(4), box.length(height)), colour)
  },
})
