/*
 * Opens the rails round the playing area and rolls a ball from its middle to the right. The ball
 * sets off at 0.3, while the rails are still opening until 0.45.
 */
import { inks } from '../../kit/inks'
import { cubic, segment } from '../../kit/motion'
import { roundLine } from '../../kit/roundLine'
import { circle, line, pointAround } from '../../kit/shapes'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import type { TeamSportFrame } from '../TeamSportFrames'
import { rails } from './rails'

const beats = { release: [0.12, 0.45], roll: [0.3, 0.95] } as const

/** The rails let go of the playing area, and the ball rolls on. */
export const TeamSportAdminResumedScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'resumed stage',
    inset: 18,
    draw(context, area, t, _, size) {
      drawArea(context, frame, area, 0.8, 1.5)
      const released = cubic.out(segment(t, ...beats.release))
      // Runs the closing backwards: the rails start at the area's ends, where `closed` is 1, and
      // finish at the stage's edges.
      context.fill(rails(area, size, 1 - released), inks.fg.opacity(0.85))

      const radius = Math.min(5.5, 0.12 * area.height)
      const rolled = 0.28 * area.width * cubic.out(segment(t, ...beats.roll))
      const ball = { x: area.midX + rolled, y: area.midY }
      context.fill(circle(ball, radius), inks.fg)
      // Distance over radius is the angle of a ball that rolls without slipping. The lower bound
      // of 1 keeps a radius of 0 from dividing.
      const spoke = line(ball, pointAround(ball, 0.8 * radius, rolled / Math.max(radius, 1)))
      context.stroke(spoke, inks.surface, roundLine(1.5))
    },
  })
