/*
 * Moves the rails in until 0.7, then presses them and the playing area together for one pulse.
 */
import { inks } from '../../kit/inks'
import { cubic, pulse, segment } from '../../kit/motion'
import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import type { TeamSportFrame } from '../TeamSportFrames'
import { rails } from './rails'

const beats = { close: [0.2, 0.7], squeeze: [0.7, 0.85] } as const

/** Two rails close on the playing area, squeeze it once and hold it. */
export const TeamSportAdminSuspendedScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'suspended stage',
    inset: 18,
    draw(context, area, t, _, size) {
      const squeeze = pulse(t, ...beats.squeeze)
      // Only the length gives way. An area 150 points long yields 3 at each end when `squeeze` is
      // 1, as far as the rails press in.
      drawArea(context, frame, area.insetBy(0.02 * area.width * squeeze, 0), 0.8, 1.5)
      context.fill(rails(area, size, cubic.out(segment(t, ...beats.close)), 3 * squeeze), inks.fg)
    },
  })
