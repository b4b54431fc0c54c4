/*
 * Makes a stage for a given emblem whose picture follows from the stage's size and `t` alone. The
 * emblem is drawn first and the slash over it, with sizes that grow with the height up to a cap.
 */
import { cubic, mix, pulse, segment } from '../../kit/motion'
import type { Scene } from '../../Scene'
import { strikeOut } from '../../signs/strikeOut'
import { stageScene } from '../../stageScene'
import type { EsportsEmblem } from '../EsportsPack'
import { drawEsportsAdminEmblem } from './drawEsportsAdminEmblem'

/**
 * The stamp starts at 0.5, before the shrinking ends at 0.55, and the rebound takes over at 0.68,
 * just where the stamp ends.
 */
const beats = {
  shrink: [0.1, 0.55],
  stamp: [0.5, 0.68],
  appear: [0.5, 0.6],
  rebound: [0.68, 0.85],
} as const

const marks = {
  emblem: { ofHeight: 0.46, most: 46, smallest: 8, from: 1.32, dimmed: 0.6 },
  slash: { ofHeight: 0.2432, most: 25.6, width: 4, from: 1.5, rebound: 0.1 },
}

/** The emblem shrinks and dims, and a slash is stamped across it. */
export const EsportsAdminCancelledScene = (emblem: EsportsEmblem): Scene =>
  stageScene({
    name: 'cancelled stage',
    draw(context, { width, height }, t) {
      const { slash } = marks
      const { ofHeight, most, smallest, from: larger, dimmed } = marks.emblem
      const centre = { x: width / 2, y: height / 2 }
      // The size at rest: 36.8 at a height of 80, and 46 from a height of 100 on. The emblem
      // starts 1.32 times as large.
      const settled = Math.min(ofHeight * height, most)
      const shrunk = cubic.inOut(segment(t, ...beats.shrink))

      const stamped = cubic.in(segment(t, ...beats.stamp))
      const scale = mix(slash.from, 1, stamped) + slash.rebound * pulse(t, ...beats.rebound)
      const reach = Math.min(slash.ofHeight * height, slash.most) * scale
      const from = { x: centre.x - reach, y: centre.y + reach }
      const to = { x: centre.x + reach, y: centre.y - reach }
      const shown = segment(t, ...beats.appear)

      drawEsportsAdminEmblem(context, emblem, {
        centre,
        side: settled * mix(larger, 1, shrunk),
        opacity: mix(1, dimmed, shrunk),
      })
      // Tests the size at rest, not the animated one, so a stage has its slash in all frames or in
      // none.
      if (settled <= smallest) return
      strikeOut(context, from, to, slash.width, shown)
    },
  })
