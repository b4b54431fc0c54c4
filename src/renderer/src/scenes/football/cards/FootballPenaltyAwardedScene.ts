/*
 * Closes corner marks in on a penalty spot, then lets them fade while a ring in the side's colour
 * is traced around it, and at last presses a dot into the ring. Nothing is kept between frames:
 * each is worked out anew from `t`, the size and the presentation, with `beats` giving every
 * movement its span of `t`.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import type { Path } from '../../kit/Path'
import { circle, line } from '../../kit/shapes'
import { sideColour } from '../../kit/sideColour'
import { stageScene } from '../../stageScene'
import { drawCorners, reviewFrame } from './pieces'

const beats = {
  appear: [0, 0.2],
  converge: [0, 0.45],
  fade: [0.45, 0.65],
  resolve: [0.45, 0.7],
  press: [0.6, 0.85],
  hit: [0.8, 0.95],
} as const

/** A review closes in on the spot and gives way to a ring that the spot is pressed into. */
export const FootballPenaltyAwardedScene = stageScene({
  name: 'penalty awarded panel',
  draw(context, size, t, presentation) {
    const { width, height } = size
    const area = new CGRect(0.1 * width, 0.08 * height, 0.8 * width, 0.74 * height)
    const spot = { x: 0.5 * width, y: area.y + 0.6 * area.h }
    const radius = 0.17 * Math.min(width, height)

    const appear = cubic.out(segment(t, ...beats.appear))
    const converge = cubic.out(segment(t, ...beats.converge))
    const fade = segment(t, ...beats.fade)
    const resolve = cubic.inOut(segment(t, ...beats.resolve))
    const press = cubic.out(segment(t, ...beats.press))

    context.stroke(areaLines(area, width), inks.muted.opacity(0.55 * appear), 1.2)
    // The fade begins at 0.45, just as `converge` ends, so the frame already stands still while it
    // disappears.
    if (fade < 1) {
      // The frame comes to rest 5 points outside the ring, so that the two do not touch while both
      // are visible.
      const reach = radius + 5
      const around = new CGRect(spot.x - reach, spot.y - reach, 2 * reach, 2 * reach)
      const arm = mix(0.22 * height, 0.55 * reach, converge)
      drawCorners(context, reviewFrame(size, around, converge), arm, inks.fg.opacity(1 - fade))
    }
    if (resolve > 0) {
      const ring = circle(spot, radius * (1 - 0.1 * pulse(t, ...beats.hit)))
      const colour = sideColour(presentation, presentation.entry.side)
      // Only the part from 0 to `resolve` is stroked, which makes the ring grow along its
      // circumference until it closes at 0.7.
      context.stroke(ring.trimmedPath(0, resolve), colour, 2.5)
    }
    if (press > 0) {
      // The dot shrinks as it turns opaque: with a radius of 17 it goes from about 9.8 to 5.4,
      // inside the ring from the start.
      context.fill(circle(spot, 0.32 * radius * mix(1.8, 1, press)), inks.fg.opacity(press))
    }
  },
})

/** Seen from above, the goal line on top. */
function areaLines({ minX, maxX, minY, maxY }: CGRect, width: number): Path {
  // The goal line crosses the whole stage, past both sides of the area, and so closes the
  // three-sided outline that is added below.
  const lines = line({ x: 0, y: minY }, { x: width, y: minY })
  lines.addLines([
    { x: minX, y: minY },
    { x: minX, y: maxY },
    { x: maxX, y: maxY },
    { x: maxX, y: minY },
  ])
  return lines
}
