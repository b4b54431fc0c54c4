/*
 * Strokes a growing part of the playing area's boundary over a faint drawing of it, then sets a
 * dot on the line's tip. Each picture follows from `t` alone.
 */
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'

const beats = { draw: [0.1, 0.7], stop: 0.68 } as const

/** A line runs round the playing area and stops for good before it has closed. */
export const TeamSportAdminAbandonedScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'abandoned stage',
    draw(context, area, t) {
      drawArea(context, frame, area, 0.3, 1)
      // Ends at 0.8, so a fifth of the edge stays open.
      const drawn = 0.8 * cubic.out(segment(t, ...beats.draw))
      const edge = TeamSportFrames.boundary(frame, area).trimmedPath(0, drawn)
      context.stroke(edge, inks.fg, roundLine(2.5))
      // At 0.68 the eased line has all but come to rest, so the dot doesn't appear to slide.
      if (t >= beats.stop && edge.currentPoint) context.fill(circle(edge.currentPoint, 3.5), inks.fg)
    },
  })
