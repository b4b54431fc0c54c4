/*
 * Draws a clock ring and a basketball shot from the same t. What ties the two together is that
 * beats.run and the shot's fly both end at 0.62, where the flash and the buzz begin as well.
 * Moving one of these times means moving the others.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line, ring } from '../../kit/shapes'
import { scoringColour } from '../../kit/sideColour'
import { boxScene } from '../teamScene'
import { drawShot, type Shot } from './shapes'

const beats = { run: [0.15, 0.62], flash: [0.62, 0.8], buzz: [0.62, 0.72] } as const

/** The clock runs out as the shot falls. */
export const BasketballBuzzerBeaterScene = boxScene({
  name: 'buzzer beater stage',
  draw(context, box, t, presentation) {
    const centre = box.point(clock.x, clock.y)
    const radius = box.length(clock.radius)
    context.stroke(circle(centre, radius), inks.fg.opacity(0.15))
    // Starts 72% of the way round and eases in: halfway through the stretch it has reached 0.72 +
    // 0.28 * 0.125 = 0.755, so most of the rest goes by late.
    const run = clock.passed + (1 - clock.passed) * cubic.in(segment(t, ...beats.run))
    const width = 2.5 + 2 * pulse(t, ...beats.flash)
    context.stroke(ring(centre, radius, 0, run), inks.fg, roundLine(width))

    const buzz = 6 * cubic.out(segment(t, ...beats.buzz))
    const top = clock.y - clock.radius - 2
    if (buzz > 0) {
      context.stroke(line(box.point(clock.x, top), box.point(clock.x, top - buzz)), inks.fg, roundLine(2.5))
    }
    drawShot(context, box, t, shot, scoringColour(presentation))
  },
})

const clock = { x: 26, y: 24, radius: 14, passed: 0.72 }

const shot: Shot = {
  start: [36, 72],
  over: [68, -22],
  trail: 0.4,
  beats: { fly: [0.2, 0.62], land: [0.62, 0.74], fade: [0.64, 0.82] },
}
