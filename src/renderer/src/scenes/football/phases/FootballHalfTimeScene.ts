/*
 * Squeezes both halves and the centre circle toward the halfway line, then swaps the circle for
 * two upright bars. `fold` drives all the narrowing, `pause` the exchange, and their beats overlap
 * so the bars start before the fold is done.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { mix, quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { stageScene } from '../../stageScene'
import { drawHalves, pitchIn, upright } from './pieces'

const beats = { fold: [0.05, 0.7], pause: [0.55, 0.85] } as const

/** The halves fold in to the halfway line, where the two bars of a pause appear. */
export const FootballHalfTimeScene = stageScene({
  name: 'phases stage',
  draw(context, size, t, presentation) {
    const { minY, maxY, midX, midY, width, height } = pitchIn(size)

    const fold = quadratic.inOut(segment(t, ...beats.fold))
    const pause = quadratic.inOut(segment(t, ...beats.pause))

    const narrow = mix(1, 0.15, fold)
    const tuck = 0.12 * height * fold
    // The inner edge keeps its full height while the outer one moves in and shortens, which reads
    // as a panel turning away. On a pitch of 93 by 62 the outer edge goes from 46.5 to about 7
    // from the middle, and from 62 to about 47 high.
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
    // The bars grow up and down from the middle as the circle fades by the same value.
    if (pause > 0) {
      for (const x of [midX - 4, midX + 4]) {
        context.stroke(upright(x, midY, 0.56 * height * pause), inks.fg, roundLine(3))
      }
    }
  },
})
