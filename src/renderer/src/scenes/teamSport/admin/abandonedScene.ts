/*
 * Strokes the playing area faintly and runs a stronger line along its boundary, ending in a dot.
 * `signScene` works out the area and calls `draw` with it.
 */
import { cubic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle } from '../../kit/shapes'
import { TeamSportFrames } from '../TeamSportFrames'
import { ink, signScene } from './signScene'

/** A line runs round the playing area and stops for good before it has closed. */
export const abandonedScene = signScene({
  name: 'abandoned stage',
  inset: 12,
  draw(context, { frame, area }, t) {
    context.stroke(TeamSportFrames.outline(frame, area), ink.opacity(0.3))
    const drawn = 0.8 * cubic.out(segment(t, ...beats.draw))
    const edge = TeamSportFrames.boundary(frame, area).trimmedPath(0, drawn)
    context.stroke(edge, ink, roundLine(2.5))
    // An empty path has no current point, so there is no place for a dot.
    if (t >= beats.stop && edge.currentPoint) context.fill(circle(edge.currentPoint, 3.5), ink)
  },
})

/**
 * May stand below its use, as `draw` reads it only once the module has loaded.
 */
const beats = { draw: [0.1, 0.7], stop: 0.68 } as const
