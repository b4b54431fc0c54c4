/*
 * Shows play restarting in three overlapping movements, each eased from its own beat. The muted
 * line lies at the bottom, the solid line grows over it from the centre, and the brackets and the
 * rolling dot come on top.
 */
import { Color } from '../../kit/Color'
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line } from '../../kit/shapes'
import { dotRadius, drawHold, drawPlayLine } from './heldPlay'
import { interruptionScene } from './interruptionScene'

const beats = { release: [0.05, 0.35], reconnect: [0.15, 0.5], roll: [0.3, 0.95] } as const

/** The brackets of a suspended match let go; the line is whole again and play rolls on. */
export const FootballResumedScene = interruptionScene({
  name: 'resumed motion',
  draw(context, field, t) {
    const release = cubic.inOut(segment(t, ...beats.release))
    const whole = (field.width / 2) * cubic.out(segment(t, ...beats.reconnect))
    const rolled = 0.3 * field.width * cubic.out(segment(t, ...beats.roll))
    const { midX, midY } = field

    drawPlayLine(context, field)
    // Skips the stroke until there is some length, since round ends could show a zero-length line
    // as a spot.
    if (whole > 0) {
      const grown = line({ x: midX - whole, y: midY }, { x: midX + whole, y: midY })
      context.stroke(grown, inks.fg, roundLine(2))
    }
    drawHold(context, field, { closed: 1 - release, opacity: 1 - 0.6 * release })

    const radius = dotRadius(field)
    const dot = { x: midX + rolled, y: midY }
    context.fill(circle(dot, radius), inks.fg)
    // Distance over radius gives the angle of rolling without slipping: on a field 138 by 62, 41.4
    // / 5.58 is about 7.42 radians, a little over one turn.
    const [turned, spoke] = [rolled / radius, 0.75 * radius]
    const rim = { x: dot.x + spoke * Math.sin(turned), y: dot.y - spoke * Math.cos(turned) }
    context.stroke(line(dot, rim), Color.black, roundLine(1.5))
  },
})
