/*
 * Draws the dashed line, the shot through drawShot and then three score bars, from t alone. The
 * compress beat starts at 0.58, when the shot's fly ends, so the two times have to move together.
 */
import type { DrawingSheet } from '../../kit/DrawingSheet'
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { standingBar } from '../shapes'
import { boxScene } from '../teamScene'
import { drawShot, type Shot } from './shapes'

const beats = { compress: [0.58, 0.74], marks: 0.66 } as const

/** A long shot from beyond the line, and three points are marked one after another. */
export const BasketballThreePointerScene = boxScene({
  name: 'three pointer stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    context.stroke(threePointLine(box), inks.fg.opacity(0.22), { dash: [3, 3] })
    drawShot(context, box, t, shot, colour, { compress: 0.5 * pulse(t, ...beats.compress) })

    for (const [index, x] of marks.entries()) {
      // The bars start at 0.66, 0.74 and 0.82, and the last is up at 0.92.
      const start = beats.marks + 0.08 * index
      const height = 20 * cubic.out(segment(t, start, start + 0.1))
      context.fill(standingBar(box.point(x, 44), box.length(4), box.length(height)), colour)
    }
  },
})

const marks = [138, 145, 152]

const shot: Shot = {
  start: [18, 64],
  over: [56, -30],
  trail: 0.45,
  beats: { fly: [0.2, 0.58], land: [0.58, 0.68], fade: [0.6, 0.8] },
}

/** Part of a circle round the hoop. */
function threePointLine(box: DrawingSheet) {
  // Thirteen points make twelve straight steps of about 4.2 degrees from 155 to 205; the middle
  // one, at 180 degrees, lies at (32, 34), 78 units left of the circle's centre.
  const points = Array.from({ length: 13 }, (_, step) => {
    const angle = ((155 + (50 * step) / 12) * Math.PI) / 180
    return box.point(110 + 78 * Math.cos(angle), 34 + 78 * Math.sin(angle))
  })
  return line(...points)
}
