/*
 * Runs a dot from a fifth of the way along the field to its centre while brackets close in from
 * the sides. The dot stops at 0.6, the dashes and the brackets at 0.7, and the squeeze starts only
 * then, on brackets that are already closed.
 */
import { inks } from '../../kit/inks'
import { cubic, mix, pulse, segment } from '../../kit/motion'
import { circle } from '../../kit/shapes'
import { dotRadius, drawHold, drawPlayLine } from './heldPlay'
import { interruptionScene } from './interruptionScene'

const beats = { flow: [0, 0.7], run: [0, 0.6], close: [0.2, 0.7], squeeze: [0.7, 0.85] } as const

/** Play runs along its line until two brackets close on it. */
export const FootballSuspendedScene = interruptionScene({
  name: 'suspended motion',
  draw(context, field, t) {
    const run = cubic.out(segment(t, ...beats.run))
    const dot = { x: mix(field.minX + 0.2 * field.width, field.midX, run), y: field.midY }

    drawPlayLine(context, field, 28 * segment(t, ...beats.flow))
    context.fill(circle(dot, dotRadius(field)), inks.fg)
    const closed = cubic.out(segment(t, ...beats.close))
    drawHold(context, field, { closed, squeezed: 3 * pulse(t, ...beats.squeeze) })
  },
})
