import type { Scene } from '../../Scene'
import { areaScene, drawArea } from '../areaScene'
import type { TeamSportFrame } from '../TeamSportFrames'
import { type ClosingPosts, closingEdge, drawClosing } from './closing'
import { drawFoldingOvertime, roomBesideOvertime } from './overtime'

const beats = {
  final: { pull: [0, 0.22], close: [0.2, 0.7], thud: [0.68, 0.86] },
  finalOvertime: { pull: [0.36, 0.48], close: [0.42, 0.8], thud: [0.78, 0.92] },
} as const

/** The two sides' posts close the playing area. */
export const finalScene = (frame: TeamSportFrame, posts: ClosingPosts): Scene =>
  areaScene(frame, {
    name: 'final stage',
    draw(context, area, t, presentation) {
      drawArea(context, frame, area, 0.45, 1.2)
      drawClosing(context, area, posts, t, beats.final, presentation)
    },
  })

/** The overtime folds away before the posts close the playing area. */
export const finalOvertimeScene = (frame: TeamSportFrame, posts: ClosingPosts): Scene =>
  areaScene(frame, {
    name: 'final overtime stage',
    room: roomBesideOvertime,
    draw(context, area, t, presentation) {
      drawArea(context, frame, area, 0.45, 1.2)
      drawFoldingOvertime(context, area, t, closingEdge(area, posts, t, beats.finalOvertime))
      drawClosing(context, area, posts, t, beats.finalOvertime, presentation)
    },
  })
