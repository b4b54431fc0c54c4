/*
 * Moves the two halves apart to uncover an upright bar, then closes them while the halfway line
 * and a ball appear. `opening` rules both the gap and the bar's opacity, so the bar is gone when
 * the halves touch.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { quadratic, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { drawHalves, pitchIn, upright } from './pieces'

const beats = { apart: [0.05, 0.4], rejoin: [0.5, 0.9] } as const

/** The halves part over the bar of the break and come together again round a ball on the centre spot. */
export const FootballSecondHalfScene = stageScene({
  name: 'phases stage',
  draw(context, size, t, presentation) {
    const { minX, minY, midX, midY, width, height } = pitchIn(size)

    const rejoin = quadratic.inOut(segment(t, ...beats.rejoin))
    // A product of two beats: it rises to 1 by 0.4, holds until 0.5 and is back at 0 by 0.9.
    const opening = quadratic.inOut(segment(t, ...beats.apart)) * (1 - rejoin)

    // Each half moves by this much, so the gap is twice as wide: on a pitch 93 wide, 11.16 a side
    // and about 22.3 in all.
    const shift = 0.12 * width * opening
    const halves = [minX - shift, midX + shift].map((x) => new CGRect(x, minY, width / 2, height))
    const [home, away] = halves.map((half) => Path.rect(half))
    drawHalves(context, presentation, home!, away!)
    for (const half of halves) {
      for (const y of [minY + height / 3, minY + (2 * height) / 3]) {
        const lane = line({ x: half.minX + 4, y }, { x: half.maxX - 4, y })
        context.stroke(lane, inks.muted.opacity(0.6), roundLine(1))
      }
    }
    const bar = new CGRect(midX - 2, midY - 0.2 * height, 4, 0.4 * height)
    context.fill(Path.roundedRect(bar, 2), inks.fg.opacity(opening))
    // Line and ball use the same value, so they come in together.
    if (rejoin > 0) {
      context.stroke(upright(midX, midY, height), inks.fg.opacity(0.9 * rejoin), roundLine(1.5))
      context.fill(circle({ x: midX, y: midY }, Math.max(3, 0.07 * height) * rejoin), inks.fg)
    }
  },
})
