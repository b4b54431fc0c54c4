/*
 * Draws one frame of a scored shoot-out attempt, in the units of the box: posts and marker first,
 * then the trail, and the puck on top. Trail and puck both take their place from `weave`, so the
 * trail's end and the puck's path cannot drift apart. The marker fills from 0.6, just before the
 * puck arrives at 0.62.
 */
import { CGRect } from '../../kit/CGRect'
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { Path } from '../../kit/Path'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawDisc } from './shapes'

const beats = {
  windBack: [0, 0.2],
  letGo: [0.16, 0.2],
  weave: [0.16, 0.62],
  fill: [0.6, 0.72],
  flash: [0.6, 0.8],
  fade: [0.66, 0.9],
} as const

/** The puck weaves toward the goal and comes to rest on the marker between its posts. */
export const IceHockeyShootoutGoalScene = boxScene({
  name: 'shootout goal stage',
  draw(context, box, t, presentation) {
    const colour = scoringColour(presentation)
    const flash = pulse(t, ...beats.flash)
    const side = box.length(6 + 2 * flash)
    for (const { x, y } of [box.point(134, 22), box.point(134, 64)]) {
      const post = new CGRect(x - side / 2, y - side / 2, side, side)
      context.fill(Path.roundedRect(post, side / 4), inks.fg.opacity(0.85 + 0.15 * flash))
    }

    const marker = box.point(134, 43)
    const radius = box.length(7)
    context.stroke(circle(marker, radius), inks.fg.opacity(0.6), 1.4)
    const filled = cubic.out(segment(t, ...beats.fill))
    if (filled > 0) {
      context.fill(circle(marker, radius * (0.4 + 0.6 * filled)), colour.opacity(0.45 * filled))
      context.stroke(circle(marker, radius), colour.opacity(filled), 1.4 + 1.6 * flash)
    }

    // The swing dies away toward the marker, which the puck reaches straight on.
    const weave = (u: number) =>
      box.point(mix(20, 134, u), 43 + 14 * (1 - u) * Math.sin(2 * Math.PI * weaves * u))
    const passed = cubic.inOut(segment(t, ...beats.weave))
    if (passed > 0) {
      // The 33 points are spread anew over the distance covered so far, so the last one lies
      // exactly at `weave(passed)`.
      const trail = line(...Array.from({ length: 33 }, (_, step) => weave((passed * step) / 32)))
      context.stroke(trail, colour.opacity(0.75 * (1 - 0.65 * segment(t, ...beats.fade))), roundLine(1.6))
    }
    // The wind-back is let go between 0.16 and 0.2, as the weave sets off, so it no longer shifts
    // the puck on its way.
    const woundBack = 5 * pulse(t, ...beats.windBack) * (1 - segment(t, ...beats.letGo))
    const { x, y } = weave(passed)
    drawDisc(context, { x: x - box.length(woundBack), y }, box.length(5), colour)
  },
})

/**
 * Full swings on the way to the marker. With 2, the first peak comes at u = 1/8, where y is 43 +
 * 14 * 0.875 = 55.25.
 */
const weaves = 2
