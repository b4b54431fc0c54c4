/*
 * Strokes the court outline once per half while `inHalves` moves the halves apart, and splits each
 * stroke by clipping so that the parts before the goals can fade on their own. Every value is
 * derived anew from `t`.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { areaScene } from '../areaScene'
import { handballSurface } from '../frameLines'
import { inHalves } from '../halves'
import { TeamSportFrames } from '../TeamSportFrames'

const beats = { part: [0.2, 0.55], dim: [0.5, 0.8] } as const

/** The court comes apart at the centre line, and its goal areas go dim. */
export const HandballHalfTimeScene = areaScene('handballCourt', {
  name: 'half time stage',
  draw(context, court, t) {
    const outline = TeamSportFrames.outline('handballCourt', court)
    const areas = goalAreas(court)
    const apart = 0.05 * court.width * cubic.inOut(segment(t, ...beats.part))
    // Falls from 1 to 0.3, which takes the stroke from 0.6 to 0.18.
    const dimmed = 1 - 0.7 * segment(t, ...beats.dim)

    inHalves(context, court, apart, (half) => {
      // Two copies are needed because a clip stays on its context. Both inherit the half's shift,
      // so `areas` can stay in undivided court coordinates.
      const [within, outside] = [half.copy(), half.copy()]
      within.clip(areas)
      within.stroke(outline, inks.fg.opacity(0.6 * dimmed), 1.4)
      outside.clip(areas, {}, { inverse: true })
      outside.stroke(outline, inks.fg.opacity(0.6), 1.4)
    })
  },
})

/** What lies before either goal, without the lines round the court. */
function goalAreas(court: CGRect): Path {
  const { minX, maxX, minY, height } = handballSurface(court)
  const depth = 0.47 * height
  return Path.build((path) => {
    for (const x of [minX + 2, maxX - depth]) {
      path.addRect(new CGRect(x, minY + 1.5, depth - 2, height - 3))
    }
  })
}
