/*
 * Draws the outline and rails of a sign scene from the progress t alone; the rails finish closing
 * at 0.7, where the squeeze begins.
 */
import { cubic, pulse, segment } from '../../kit/motion'
import { TeamSportFrames } from '../TeamSportFrames'
import { rails } from './rails'
import { ink, signScene } from './signScene'

/** Two rails close on the playing area, squeeze it once and hold it. */
export const suspendedScene = signScene({
  name: 'suspended stage',
  inset: 18,
  draw(context, { frame, area, size }, t) {
    const squeeze = pulse(t, ...beats.squeeze)
    // Inset on both sides, so a full squeeze of 1 takes 4% off the width and leaves the height.
    const squeezed = area.insetBy(0.02 * area.width * squeeze, 0)
    context.stroke(TeamSportFrames.outline(frame, squeezed), ink.opacity(0.8), 1.5)
    const closed = cubic.out(segment(t, ...beats.close))
    context.fill(rails(area, size, closed, 3 * squeeze), ink)
  },
})

const beats = { close: [0.2, 0.7], squeeze: [0.7, 0.85] } as const
