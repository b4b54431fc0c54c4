import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { circle } from '../../kit/shapes'
import { stageScene } from '../../stageScene'
import { squareIn } from '../shapes'
import { drawLaneMap, reachOf } from './laneMap'

const beats = {
  /** One after another, each over so long a part of the time. */
  ripples: { start: [0.1, 0.22, 0.34], last: 0.48 },
  light: [0.12, 0.76],
  pop: [0.68, 0.9],
} as const

const marks = {
  smallestMap: 16,
  margin: { aside: 8, above: 7 },
  dim: 0.35,
  /** Radii in sides of the map. */
  ripple: { from: 0.06, to: 0.74, width: 1.5, opacity: 0.6 },
  /** How much larger the bases get once, and how much room the light leaves them for it. */
  pop: 0.3,
  roomForPop: 1.35,
}

/** A map of three lanes lights up from the middle to both bases. */
export const LoLMatchLiveScene = stageScene({
  name: 'match live map',
  draw(context, size, t) {
    const { aside, above } = marks.margin
    const map = squareIn(size, Math.min(size.width - 2 * aside, size.height - 2 * above))
    if (map.width <= marks.smallestMap) return
    const middle = { x: map.midX, y: map.midY }

    drawLaneMap(context, map, inks.muted.dimmed(marks.dim))

    for (const start of beats.ripples.start) {
      const spread = segment(t, start, start + beats.ripples.last)
      if (spread === 0 || spread === 1) continue
      const { from, to, width, opacity } = marks.ripple
      const ring = circle(middle, mix(from, to, cubic.out(spread)) * map.width)
      context.stroke(ring, inks.fg.opacity(opacity * (1 - spread)), width)
    }

    const reach = reachOf(map, marks.roomForPop) * cubic.inOut(segment(t, ...beats.light))
    const lit = context.copy()
    lit.clip(circle(middle, reach))
    drawLaneMap(lit, map, inks.fg, 1 + marks.pop * pulse(t, ...beats.pop))
  },
})
