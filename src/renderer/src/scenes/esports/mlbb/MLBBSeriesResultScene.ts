/*
 * Draws eight kite-shaped shards that circle in from a wide ellipse and settle as a round crest,
 * with a hub locking into the middle. One eased value, gathered, drives both the orbit's size and
 * its rotation, so the shards spiral in together. They share one path and one fill, in the colour
 * of the side named by the entry.
 */
import type { CGPoint } from '../../kit/CGPoint'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { circle, pointAround, polygon } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'

const beats = {
  appear: [0, 0.15],
  gather: [0.12, 0.78],
  lock: [0.74, 0.84],
  click: [0.8, 0.94],
} as const

/** Lengths are fractions of the crest's radius, but for the first row. */
const marks = {
  margin: 6,
  smallest: 10,
  shards: 8,
  shard: { length: 0.44, width: 0.2, bornAt: 0.6 },
  orbit: { near: 0.5, farDown: 0.62, fromEdge: 0.3, click: 0.06 },
  hub: 0.17,
}

/** Shards on a wide orbit gather into a crest in the winner's colour. */
export const MLBBSeriesResultScene = stageScene({
  name: 'crest',
  draw(context, { width, height }, t, presentation) {
    const radius = Math.min(width, height) / 2 - marks.margin
    if (radius <= marks.smallest) return
    const centre = { x: width / 2, y: height / 2 }
    const { orbit, shard, shards, hub } = marks

    const gathered = cubic.out(segment(t, ...beats.gather))
    const near = radius * (orbit.near + orbit.click * pulse(t, ...beats.click))
    // The orbit starts as a flat ellipse that uses the stage's width. On 150 by 76 the radius is
    // 32, so across runs from 75 − 9.6 = 65.4 to 16 and down from 19.84 to 16. The maximum keeps a
    // narrow stage from starting inside the final circle.
    const across = mix(Math.max(near, width / 2 - orbit.fromEdge * radius), near, gathered)
    const down = mix(orbit.farDown * radius, near, gathered)

    const appeared = segment(t, ...beats.appear)
    const grown = radius * mix(shard.bornAt, 1, appeared)
    const crest = Path.build((path) => {
      for (let index = 0; index < shards; index += 1) {
        // Each shard begins half a turn before its place: the first starts at the bottom and ends
        // at the top.
        const angle = -Math.PI / 2 + (2 * Math.PI * index) / shards - Math.PI * (1 - gathered)
        const place = { x: centre.x + across * Math.cos(angle), y: centre.y + down * Math.sin(angle) }
        path.addPath(kite(place, angle, shard.length * grown, shard.width * grown))
      }
    })
    context.fill(crest, sideColour(presentation, presentation.entry.side).opacity(appeared))

    const locked = cubic.in(segment(t, ...beats.lock))
    if (locked > 0) context.fill(circle(centre, hub * radius * locked), inks.fg)
  },
})

/** Its longer end points along the angle. */
function kite(centre: CGPoint, angle: number, length: number, width: number): Path {
  // The tips lie 0.45 behind and 0.55 ahead of the centre, which adds up to the full length; the
  // waist sits slightly behind it.
  const waist = pointAround(centre, -0.05 * length, angle)
  return polygon(
    pointAround(centre, -0.45 * length, angle),
    pointAround(waist, width / 2, angle + Math.PI / 2),
    pointAround(centre, 0.55 * length, angle),
    pointAround(waist, width / 2, angle - Math.PI / 2),
  )
}
