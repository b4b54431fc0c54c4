/*
 * Draws a ring that splits into two coloured arcs while short sparks shoot out above and below.
 * The ring's shape comes from openObjective, and this scene overrides its span and offset on the
 * way from closed to open. The same eased opening pushes the sparks outward, so they keep pace
 * with the arcs.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { openObjective, spans, strokeObjective } from './objective'

const beats = {
  fadeIn: [0, 0.12],
  appear: [0, 0.2],
  open: [0.22, 0.72],
  spark: [0.24, 0.7],
} as const

const marks = {
  ring: { ofHeight: 0.34, ofWidth: 0.3, most: 40, smallest: 6, bornAt: 0.84 },
  /** In fractions of the ring's radius, but for the width. */
  spark: { reach: 0.95, leaves: 0.25, length: 0.14, width: 2 },
}

/** The objective's ring opens into two arcs, one of each side's colour, and sparks leave the gaps. */
export const OverwatchMatchLiveScene = stageScene({
  name: 'objective ring',
  draw(context, { width, height }, t, presentation) {
    const { ring, spark } = marks
    const radius = Math.min(ring.ofHeight * height, ring.ofWidth * width, ring.most)
    if (radius <= ring.smallest) return
    const centre = { x: width / 2, y: height / 2 }
    const alpha = segment(t, ...beats.fadeIn)
    const appeared = cubic.out(segment(t, ...beats.appear))
    const opened = cubic.out(segment(t, ...beats.open))

    const open = openObjective(centre, radius * mix(ring.bornAt, 1, appeared))
    // The offset is scaled by the opening too, so the halves start without any shift and form one
    // ring.
    strokeObjective(
      context,
      { ...open, span: mix(spans.closed, spans.open, opened), offset: open.offset * opened },
      sideColour(presentation, 'home').opacity(alpha),
      sideColour(presentation, 'away').opacity(alpha),
    )

    const sparked = pulse(t, ...beats.spark)
    if (sparked === 0) return
    // At a radius of 20 a spark's inner end moves from 19 to 24 points from the centre, and the
    // spark is 2.8 long.
    const from = radius * (spark.reach + spark.leaves * opened)
    // Y grows downward, so −1 is the spark above and 1 the one below.
    for (const up of [-1, 1]) {
      const reach = (distance: number) => ({ x: centre.x, y: centre.y + up * distance })
      const stroke = line(reach(from), reach(from + spark.length * radius))
      context.stroke(stroke, inks.fg.opacity(sparked), roundLine(spark.width))
    }
  },
})
