import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { circle } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { drawPlaque } from './pieces'

/** Of the first pair. Each next one follows `next` later. */
const beats = { appear: [0.08, 0.2], unfold: [0.14, 0.3], next: 0.12 } as const

/** Five pairs of empty spots, one for each kick to come, unfold one after the other under the score. */
export const FootballShootoutStartScene = stageScene({
  name: 'phases stage',
  draw(context, { width, height }, t, presentation) {
    const spacing = Math.min(24, (width - 20) / 5)
    const radius = Math.min(6, 0.08 * height)
    const [upper, lower] = [0.48 * height, 0.8 * height]

    drawPlaque(context, presentation, { x: width / 2, y: 0.16 * height }, { width: 14, height: 10 })
    for (const pair of [0, 1, 2, 3, 4]) {
      const own = t - beats.next * pair
      const appear = quadratic.out(segment(own, ...beats.appear))
      const unfold = quadratic.inOut(segment(own, ...beats.unfold))
      const x = width / 2 + (pair - 2) * spacing
      if (appear > 0) context.stroke(circle({ x, y: upper }, radius * appear), inks.fg.opacity(0.9), 1.6)
      if (unfold > 0) {
        context.stroke(circle({ x, y: mix(upper, lower, unfold) }, radius), inks.fg.opacity(0.9), 1.6)
      }
    }
  },
})
