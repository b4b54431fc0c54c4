import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { stageScene } from '../../stageScene'
import { drawHalves, pitchIn, upright } from './pieces'

const beats = { fold: [0.05, 0.7], pause: [0.55, 0.85] } as const
/** The halves keep so much of their width that the bars, `apart` from the middle, still read as a pause. */
const folded = { width: 0.34, tuck: 0.12 }
const bars = { apart: 6, width: 4, height: 0.56 }

/** The halves fold in to the halfway line, where the two bars of a pause appear. */
export const FootballHalfTimeScene = stageScene({
  name: 'phases stage',
  draw(context, size, t, presentation) {
    const { minY, maxY, midX, midY, width, height } = pitchIn(size)

    const fold = quadratic.inOut(segment(t, ...beats.fold))
    const pause = quadratic.inOut(segment(t, ...beats.pause))

    const narrow = mix(1, folded.width, fold)
    const tuck = folded.tuck * height * fold
    const panel = (direction: -1 | 1) => {
      const outer = midX + direction * (width / 2) * narrow
      return Path.build((path) => {
        path.addLines([
          { x: midX, y: minY },
          { x: outer, y: minY + tuck },
          { x: outer, y: maxY - tuck },
          { x: midX, y: maxY },
        ])
        path.closeSubpath()
      })
    }
    drawHalves(context, presentation, panel(-1), panel(1))

    const radius = 0.22 * height
    const circle = new CGRect(midX - radius * narrow, midY - radius, 2 * radius * narrow, 2 * radius)
    context.stroke(Path.ellipseIn(circle), inks.fg.opacity(0.9 * (1 - pause)), 1.5)
    if (pause > 0) {
      for (const x of [midX - bars.apart, midX + bars.apart]) {
        context.stroke(upright(x, midY, bars.height * height * pause), inks.fg, roundLine(bars.width))
      }
    }
  },
})
