/*
 * Hands `drawCountdown` a callback that draws the playing area in the middle of the countdown's
 * circle.
 */
import type { Scene } from '../../Scene'
import { drawCountdown } from '../../signs/countdown'
import { drawArea } from '../areaScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'

/** A countdown runs once round the playing area. */
export const TeamSportAdminStartingSoonScene = (frame: TeamSportFrame): Scene =>
  teamScene({
    name: 'starting soon stage',
    draw(context, size, t) {
      drawCountdown(context, size, t, ({ x, y }, radius) => {
        // Each frame is longer than deep, so its length fills the side. Even the deepest, at 0.72,
        // keeps its corners within 0.9 of the radius.
        const side = 1.45 * radius
        const area = TeamSportFrames.rect(frame, { width: side, height: side }, 0)
        drawArea(context, frame, area.offsetBy(x - side / 2, y - side / 2), 0.7, 1.25)
      })
    },
  })
