import { cubic, pulse, segment } from '../../kit/motion'
import { pointAround, polygon } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'

const quarter = Math.PI / 2

/**
 * The facets come in pairs out of the stage's corners, half of one of the star's points and half of the next. In the
 * order of their arrival, by the first point clockwise.
 */
const pairs: readonly { point: number; arrives: readonly [number, number] }[] = [
  { point: 2 * quarter, arrives: [0.06, 0.34] },
  { point: 0, arrives: [0.2, 0.48] },
  { point: 3 * quarter, arrives: [0.34, 0.62] },
  { point: quarter, arrives: [0.48, 0.76] },
]

const lock = [0.78, 0.94] as const

const marks = {
  star: { ofHeight: 0.42, ofWidth: 0.32, smallest: 2 },
  /** How far out the star's edge turns back between two points, in radii. */
  waist: 0.36,
  light: 0.55,
  swell: 0.06,
  /** In parts of a facet's flight. */
  fadeIn: [0, 0.3],
} as const

/** Eight sharp facets fly in from the corners and lock into a star in the winner's colour. */
export const ValorantSeriesResultScene = stageScene({
  name: 'motion',
  draw(context, { width, height }, t, presentation) {
    const { star, waist, light, swell, fadeIn } = marks
    const radius = Math.min(star.ofHeight * height, star.ofWidth * width)
    if (radius <= star.smallest) return
    const ink = sideColour(presentation, presentation.entry.side)
    const middle = { x: width / 2, y: height / 2 }
    const outermost = Math.hypot(width, height) / 2
    const locked = radius * (1 + swell * pulse(t, ...lock))

    for (const { point, arrives } of pairs) {
      const flight = segment(t, ...arrives)
      const opacity = segment(flight, ...fadeIn)
      const corner = point + quarter / 2
      const centre = pointAround(middle, outermost * (1 - cubic.out(flight)), corner)
      const inner = pointAround(centre, waist * locked, corner)
      const facet = (toward: number) => polygon(centre, pointAround(centre, locked, toward), inner)
      context.fill(facet(point), ink.opacity(opacity))
      context.fill(facet(point + quarter), ink.opacity(light * opacity))
    }
  },
})
