/*
 * Draws the playing area faintly and leaves the score blocks to the shared sign, sized by the
 * area's height but given the whole stage. An area 40 high gives blocks of 24.8, and from about
 * 48.4 on they stay at 30.
 */
import { cubic } from '../../kit/motion'
import type { Scene } from '../../Scene'
import { drawScoreUpdate } from '../../signs/scoreUpdate'
import { areaScene, drawArea } from '../areaScene'
import type { TeamSportFrame } from '../TeamSportFrames'

/** The score blocks slide into one line over the playing area. */
export const TeamSportScoreUpdateScene = (frame: TeamSportFrame): Scene =>
  areaScene(frame, {
    name: 'score update stage',
    inset: 4,
    draw(context, area, t, presentation, size) {
      drawArea(context, frame, area, 0.16, 1)
      drawScoreUpdate(context, size, t, presentation, {
        height: Math.min(30, 0.62 * area.height),
        apart: 0.16 * area.height,
        hop: 0.08 * area.height,
        aboveLine: 6,
        ease: cubic.out,
      })
    },
  })
