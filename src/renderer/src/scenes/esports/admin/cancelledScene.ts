/*
 * Draws an emblem that shrinks and dims under a slash, and cuts a gap along the slash out of the
 * emblem itself. The slash is therefore worked out first, then passed to the emblem's drawing as a
 * region to spare, and stroked last.
 */
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { line } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { inks } from '../inks'
import { drawEmblem } from './drawEmblem'

const beats = {
  shrink: [0.1, 0.55],
  stamp: [0.5, 0.68],
  appear: [0.5, 0.6],
  rebound: [0.68, 0.85],
} as const

const marks = {
  emblem: { ofHeight: 0.38, most: 40, smallest: 8, from: 1.32, dimmed: 0.6 },
  slash: { reach: 0.64, from: 1.5, rebound: 0.1, width: 4, moat: 11 },
}

/** The emblem shrinks and dims, and a slash is stamped across it. */
export const cancelledScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'cancelled stage',
    draw(context, { width, height }, t) {
      const { slash } = marks
      const { ofHeight, most, smallest, from, dimmed } = marks.emblem
      const centre = { x: width / 2, y: height / 2 }
      const settled = Math.min(ofHeight * height, most)
      const shrunk = cubic.inOut(segment(t, ...beats.shrink))

      const stamped = cubic.in(segment(t, ...beats.stamp))
      const scale = mix(slash.from, 1, stamped) + slash.rebound * pulse(t, ...beats.rebound)
      // Measured from the emblem's size at rest, so the slash doesn't shrink along with it. At a
      // height of 100 that size is 38 and the reach 24.32 at scale 1.
      const reach = slash.reach * settled * scale
      const across = line(
        { x: centre.x - reach, y: centre.y + reach },
        { x: centre.x + reach, y: centre.y - reach },
      )
      const shown = segment(t, ...beats.appear)
      const stroked = (lineWidth: number) => ({ lineWidth, lineCap: 'round' }) as const

      // The gap widens with the slash's opacity up to 11 points; around a slash 4 wide, that
      // leaves 3.5 clear on either side. Before the slash shows, no gap is passed and the emblem
      // stays whole.
      drawEmblem(context, emblem, {
        centre,
        side: settled * mix(from, 1, shrunk),
        opacity: mix(1, dimmed, shrunk),
        moat: shown > 0 ? across.strokedPath(stroked(slash.moat * shown)) : undefined,
      })
      if (settled > smallest) context.stroke(across, inks.fg.opacity(shown), stroked(slash.width))
    },
  })
