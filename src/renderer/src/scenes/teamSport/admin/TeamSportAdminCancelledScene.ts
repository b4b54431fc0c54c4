/*
 * Shrinks the outline of the playing area about its centre, strikes a slash across it and closes a
 * ring round both. The three moves overlap: the shrinking starts at 0.35, before the slash is done
 * at 0.45, and the ring at 0.72, before the shrinking ends at 0.8.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { ring } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { strikeOut } from '../../signs/strikeOut'
import { areaScene } from '../areaScene'
import { scaled } from '../shapes'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'

const beats = { slash: [0.1, 0.45], shrink: [0.35, 0.8], seal: [0.72, 0.95] } as const

/** A slash crosses the playing area, which shrinks under it, and a ring seals both. */
export const TeamSportAdminCancelledScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'cancelled stage',
    inset: 10,
    draw(context, area, t, _, size) {
      const centre = { x: area.midX, y: area.midY }
      const radius = 0.44 * Math.min(size.width, size.height)
      // Small enough for the ring to close round its corners.
      const sealable = Math.min(0.7, (2 * (radius - 4)) / Math.hypot(area.width, area.height))
      // On a 200 × 100 stage the radius is 44. An area of 151 × 80 has a diagonal of about 171, so
      // its scale ends at 80 / 171 ≈ 0.47.
      const scale = mix(1, sealable, cubic.inOut(segment(t, ...beats.shrink)))
      context.stroke(scaled(TeamSportFrames.outline(frame, area), scale, centre), inks.fg.opacity(0.8), 1.5)

      // Half the slash is about 0.85 of the radius long, so its ends stay inside the ring.
      const reach = { x: 0.72 * radius, y: 0.62 * 0.72 * radius }
      const from = { x: centre.x - reach.x, y: centre.y - reach.y }
      const to = { x: centre.x + reach.x, y: centre.y + reach.y }
      const struck = cubic.out(segment(t, ...beats.slash))
      if (struck > 0) strikeOut(context, from, mix(from, to, struck), 3.5)
      const sealed = segment(t, ...beats.seal)
      if (sealed > 0) context.stroke(ring(centre, radius, 0, sealed), inks.fg, roundLine(2.5))
    },
  })
