/*
 * Lays out a calendar leaf on the right of the stage, fits the playing area into the leaf's window
 * and slides it into place.
 */
import { CGRect } from '../../kit/CGRect'
import type { Scene } from '../../Scene'
import { drawLeaf, sliding, windowOf } from '../../signs/postponed'
import { drawArea } from '../areaScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'

/** The playing area slides into a later day of the calendar. */
export const TeamSportAdminPostponedScene = (frame: TeamSportFrame): Scene =>
  teamScene({
    name: 'postponed stage',
    draw(context, { width, height }, t) {
      const edge = new CGRect(0.44 * width, 0.17 * height, 0.52 * width, 0.75 * height)
      const leaf = { edge, header: 0.22, aside: 0.1, gap: 4 }
      const window = windowOf(leaf)
      // `rect` centres the frame in a size that starts at 0, so the window's own corner has to be
      // added.
      const place = TeamSportFrames.rect(frame, window, 3).offsetBy(window.x, window.y)
      drawArea(context, frame, sliding(place, 4, t), 1, 1.25)
      // Drawn last, so that the leaf lies over the sliding area.
      drawLeaf(context, leaf)
    },
  })
