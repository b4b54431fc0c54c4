/*
 * Strikes a slash across the playing area, shrinks the outline under it and traces a ring round
 * both. The outline is cut away along the slash instead of being painted over, so the slash's path
 * has to be known before the outline is stroked.
 */
import { cubic, mix, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { clearOf } from '../clearOf'
import { scaled, trace } from '../shapes'
import { TeamSportFrames } from '../TeamSportFrames'
import { ink, signScene } from './signScene'

/** A slash crosses the playing area, which shrinks under it, and a ring seals both. */
export const cancelledScene = signScene({
  name: 'cancelled stage',
  inset: 10,
  draw(context, { frame, area, size }, t) {
    const centre = { x: area.midX, y: area.midY }
    const radius = 0.44 * Math.min(size.width, size.height)
    // With a radius of 44 the slash reaches 31.7 across and 19.6 along y from the centre, about 37
    // in all, and so stays inside the ring.
    const reach = { x: 0.72 * radius, y: 0.62 * 0.72 * radius }
    const from = { x: centre.x - reach.x, y: centre.y - reach.y }
    const to = { x: centre.x + reach.x, y: centre.y + reach.y }
    const struck = cubic.out(segment(t, ...beats.slash))
    const slash = line(from, mix(from, to, struck))

    // Small enough for the ring to close round its corners.
    const sealable = Math.min(0.7, (2 * (radius - 4)) / Math.hypot(area.width, area.height))
    // Unless the cap of 0.7 applies, half the diagonal ends at `radius - 4`, which leaves 4 points
    // between the corners and the ring.
    const scale = mix(1, sealable, cubic.inOut(segment(t, ...beats.shrink)))
    const outline = scaled(TeamSportFrames.outline(frame, area), scale, centre)
    // The band is 9 wide and the slash 3.5, so 2.75 points stay free on either side.
    const lines = struck > 0 ? clearOf(context, slash.strokedPath(roundLine(9))) : context
    lines.stroke(outline, ink.opacity(0.8), 1.5)
    if (struck > 0) context.stroke(slash, ink, roundLine(3.5))

    const sealed = segment(t, ...beats.seal)
    if (sealed > 0) context.stroke(trace(centre, radius, sealed), ink, roundLine(2.5))
  },
})

const beats = { slash: [0.1, 0.45], shrink: [0.35, 0.8], seal: [0.72, 0.95] } as const
