/*
 * Lets `drawPostponed` lay out the calendar and draws the playing area wherever its callback is
 * told to.
 */
import { CGRect } from '../../kit/CGRect'
import type { Scene } from '../../Scene'
import { drawPostponed } from '../../signs/postponed'
import { drawArea } from '../areaScene'
import { type TeamSportFrame, TeamSportFrames } from '../TeamSportFrames'
import { teamScene } from '../teamScene'

/** The playing area slides into a later day of the calendar. */
export const postponedScene = (frame: TeamSportFrame): Scene =>
  teamScene({
    name: 'postponed stage',
    draw(context, size, t) {
      drawPostponed(context, size, t, ({ x, y }, room) => {
        // Only the size is used: the place `rect` finds is relative to the room, while the
        // callback is given the centre to draw round.
        const { width, height } = TeamSportFrames.rect(frame, room, 0)
        drawArea(context, frame, new CGRect(x - width / 2, y - height / 2, width, height), 0.8, 1.4)
      })
    },
  })
